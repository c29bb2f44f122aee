#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupMoveListWidget.generated.h"

class UPG2Button;

/** All that a boxer can do, and how. Each text of the design is named after its move. */
UCLASS()
class UPG2PopupMoveListWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Button* CloseButtonRef;

	virtual void OnCloseRequested() override { CloseButtonReleased(); }

protected:
	virtual void NativeOnInitialized() override;

private:
	UFUNCTION()
	void CloseButtonReleased();
};
