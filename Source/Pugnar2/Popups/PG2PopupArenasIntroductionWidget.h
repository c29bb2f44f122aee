#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupArenasIntroductionWidget.generated.h"

class UPG2ArenaIntroductionElementWidget;
class UPG2Button;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
enum class EArenasIntroduction : int32;

/** Shows the arenas that are open to those who have paid for anything. */
UCLASS()
class UPG2PopupArenasIntroductionWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2TextBlock* MainTextRef;
	UPROPERTY() UPG2ArenaIntroductionElementWidget* Arena1WidgetRef;
	UPROPERTY() UPG2ArenaIntroductionElementWidget* Arena2WidgetRef;
	UPROPERTY() UPG2ArenaIntroductionElementWidget* Arena3WidgetRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* MainButtonRef;
	// clang-format on

	void Setup(EArenasIntroduction NewPayerState, const FString& NewWhere);
	virtual void OnCloseRequested() override;

protected:
	virtual void NativeOnInitialized() override;

private:
	EArenasIntroduction PayerState{};
	FString Where;

	void SendDecision(const FString& Decision) const;
	// clang-format off
	UFUNCTION() void ButtonReleased();
	UFUNCTION() void CloseButtonReleased() { OnCloseRequested(); }
	// clang-format on
};
