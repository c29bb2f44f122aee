#include "Object/Package.h"

#include "Core/Map.h"
#include "Object/NewObject.h"

UPackage* UPackage::FindOrCreate(const FString& PackageName)
{
	static TMap<FString, UPackage*>& Packages = *new TMap<FString, UPackage*>;

	// Making these classes makes a package, too, so they come before the search. UObject is first: its package can only
	// be made once this class is complete.
	UObject::StaticClass();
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
