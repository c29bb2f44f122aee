#include "Object/Package.h"

#include "Core/Map.h"
#include "Object/NewObject.h"

UPackage* UPackage::FindOrCreate(const FString& PackageName)
{
	static TMap<FString, UPackage*>& Packages = *new TMap<FString, UPackage*>;

	// Making the class makes a package, too, so it comes before the search.
	UClass* Class = StaticClass();
	if (UPackage* const* Found = Packages.Find(PackageName))
		return *Found;
	UPackage* Package = static_cast<UPackage*>(FObjectFactory::Make(Class, nullptr, FName(PackageName)));
	Package->AddToRoot();
	return Packages.Add(PackageName, Package);
}

UPackage* GetTransientPackage()
{
	static UPackage* const Package = UPackage::FindOrCreate(TEXT("/Engine/Transient"));
	return Package;
}
