#include "RemoteConfig/PG2ControllerContent.h"

#include "RemoteConfig/PG2ContentLoader.h"

namespace
{
constexpr int32 NecessaryPriority = 3;
}

void UPG2ControllerContent::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	ContentLoader = NewObject<UPG2ContentLoader>();
}

void UPG2ControllerContent::Tick(float DeltaTime)
{
	ContentLoader->Tick(DeltaTime);
}

void UPG2ControllerContent::AddNecessaryPackage(UPG2ContentLoaderPackage* Package)
{
	// Failed or not, the next one gets its turn.
	Package->AddCompletionDelegates(
		FOnPackageLoaded::CreateWeakLambda(this, [this](UPG2ContentLoaderPackage*) { OnNecessaryPackageEnded(); }),
		FOnPackageFailed::CreateWeakLambda(
			this, [this](UPG2ContentLoaderPackage*, EPG2AssetStatus) { OnNecessaryPackageEnded(); }));
	NecessaryPackages.Add(Package);
	if (NecessaryPackages.Num() == 1)
		StartNecessaryPackage();
}

void UPG2ControllerContent::StartNecessaryPackage()
{
	ContentLoader->AddPackage(NecessaryPackages[0], NecessaryPriority);
}

void UPG2ControllerContent::OnNecessaryPackageEnded()
{
	NecessaryPackages.RemoveAt(0);
	if (!NecessaryPackages.IsEmpty())
		StartNecessaryPackage();
}
