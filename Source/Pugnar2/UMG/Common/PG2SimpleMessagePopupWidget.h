#pragma once

#include "Shared/PG2Palette.h"
#include "UMG/Common/PG2PopupWidget.h"
#include "PG2SimpleMessagePopupWidget.generated.h"

class UPG2RhomboidButtonWidget;
class UPG2TextBlock;

/** One bit each, so that the buttons that were given can be told by their sum. */
enum ESimpleMessagePopupElementKind : int32
{
	SMK_None = 0,
	SMK_Message = 1,
	SMK_LeftButton = 2,
	SMK_CenterButton = 4,
	SMK_RightButton = 8,
	SMK_Title = 16,
	SMK_StoredString = 32,
	/** A message in smaller letters. */
	SMK_MessageSize32 = 64
};

/** A part of a message popup: a text, and what a button does. */
struct FSimpleMessagePopupElement
{
	int32 Kind = SMK_None;
	FString Text;
	FSimpleDelegate Action;
	FLinearColor Color = PaletteRed;
	/** The back key presses it, also when the message must be answered. */
	bool bBack = false;
};

/** The message box of the menus, with up to three buttons. Each closes it after its own action. */
UCLASS()
class UPG2SimpleMessagePopupWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2TextBlock* MainMessageTextBlockRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ButtonCenterRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ButtonLeftRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ButtonRightRef;
	// clang-format on

	FSimpleDelegate OnClosed;
	bool bCloseEnabled = true;

	/** Of elements of the same kind, the last one counts. */
	void Setup(const TArray<FSimpleMessagePopupElement>& Elements);
	void Close();
	bool HasBackButton() const { return BackButton != SMK_None; }

	virtual void OnCloseRequested() override;

protected:
	virtual void NativeOnInitialized() override;

	UFUNCTION()
	void LeftButtonClicked() { RunAndClose(LeftAction); }
	UFUNCTION()
	void CenterButtonClicked() { RunAndClose(CenterAction); }
	UFUNCTION()
	void RightButtonClicked() { RunAndClose(RightAction); }

private:
	FString StoredString;
	FSimpleDelegate LeftAction;
	FSimpleDelegate CenterAction;
	FSimpleDelegate RightAction;
	int32 BackButton = SMK_None;

	void ApplyElement(const FSimpleMessagePopupElement& Element);
	void RunAndClose(const FSimpleDelegate& Action);
};
