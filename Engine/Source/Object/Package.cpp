#include "Object/Package.h"

#include "Core/Forever.h"
#include "Core/Map.h"
#include "Object/NewObject.h"
#include "Object/WeakObjectPtr.h"

UPackage* UPackage::FindOrCreate(const FString& PackageName)
{
	static auto& Packages = MakeForever<TMap<FString, TWeakObjectPtr<UPackage>>>();

	// Making these classes makes a package, too, so they come before the search. UObject is first: its package can only
	// be made once this class is complete.
	UObject::StaticClass();
	UClass* Class = StaticClass();
	if (UPackage* Found = Packages.FindRef(PackageName).Get())
		return Found;
	UPackage* Package = static_cast<UPackage*>(FObjectFactory::Make(Class, nullptr, FName(PackageName)));
	Packages.Add(PackageName, Package);
	return Package;
}

UPackage* GetTransientPackage()
{
	static UPackage* const Package = []
	{
		UPackage* Created = UPackage::FindOrCreate(TEXT("/Engine/Transient"));
		Created->AddToRoot();
		return Created;
	}();
	return Package;
}
