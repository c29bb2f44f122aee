#pragma once

#include "Popups/PG2Popup.h"
#include "TestPopup.generated.h"

/** Writes down when it comes to the top and when it goes. */
UCLASS()
class UTestPopup : public UPG2Popup
{
	GENERATED_BODY()

public:
	static inline FString Log;
	TFunction<void()> OnHidden;

	virtual void OnShow() override { Log += PopupName + TEXT("+ "); }
	virtual void OnHide() override
	{
		Log += PopupName + TEXT("- ");
		if (OnHidden)
			OnHidden();
	}
	virtual void OnCloseRequested() override { Log += PopupName + TEXT("? "); }
};
