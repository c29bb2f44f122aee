#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerContent.generated.h"

class UPG2ContentLoader;
class UPG2ContentLoaderPackage;

/** Has the content loaded that the next screens and fights need, so that nobody waits for it later. */
UCLASS()
class UPG2ControllerContent : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void Tick(float DeltaTime) override;

	UPG2ContentLoader* GetContentLoader() const { return ContentLoader; }

	/** The game can't go on without it. Such packages load one after the other. */
	void AddNecessaryPackage(UPG2ContentLoaderPackage* Package);
	bool IsPackageLoading() const { return !NecessaryPackages.IsEmpty(); }

private:
	UPROPERTY()
	UPG2ContentLoader* ContentLoader;
	/** The first one loads, the others wait. */
	UPROPERTY()
	TArray<UPG2ContentLoaderPackage*> NecessaryPackages;

	void StartNecessaryPackage();
	void OnNecessaryPackageEnded();
};
