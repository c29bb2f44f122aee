#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlLoadingIndicator.generated.h"

class UPG2ContentLoaderPackage;
class UPG2ControlRectangle;
class UTWHUDImage;
class UTWHUDTextBox;

/** Something is on its way: a circle turns, or an arrow drops onto a bar that shows how much has come. */
UCLASS()
class UPG2ControlLoadingIndicator : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlLoadingIndicator* Create(UTWHUDObject* Parent, const FName& LayoutName = NAME_None)
	{
		return Make<UPG2ControlLoadingIndicator>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName = NAME_None);

	void ShowLoadingCircle();
	void HideLoadingCircle();
	/** With or without "45 %". */
	void ShowDownloading(bool bShowText = true);
	void HideDownloading();
	/** Never falls. */
	void SetProgress(float Progress);
	/** Shows how much has come of a package, as long as its files have to be fetched. */
	void SetDownloadTask(UPG2ContentLoaderPackage* Package) { LoaderPackage = Package; }

	virtual void SetSize(const FVector2D& NewSize) override;
	/** Turns the circle while it is active. */
	virtual void SetActive(bool bNewActive) override;
	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UPG2ContentLoaderPackage* LoaderPackage;
	UPROPERTY()
	UTWHUDObject* DownloadingContainer;
	UPROPERTY()
	UTWHUDImage* DownloadingArrow;
	UPROPERTY()
	UTWHUDImage* DownloadingBase;
	UPROPERTY()
	UPG2ControlRectangle* Bar;
	UPROPERTY()
	UTWHUDTextBox* DownloadProgressText;
	UPROPERTY()
	UTWHUDImage* LoadingCircle;
	float ShownProgress = 0.0f;

	void PlaceParts();
};
