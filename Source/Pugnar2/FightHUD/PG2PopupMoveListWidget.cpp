#include "FightHUD/PG2PopupMoveListWidget.h"

#include "Game/PG2GameInstance.h"
#include "Shared/GameText.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2TextBlock.h"

namespace
{
struct FMoveText
{
	const TCHAR* Widget;
	const TCHAR* Key;
};

const FMoveText MoveTexts[] = {
	{TEXT("MoveListTextRef"), TEXT("MOVE_LIST")},
	{TEXT("LeftHookTextRef"), TEXT("LEFT_HOOK")},
	{TEXT("LeftUppercutTextRef"), TEXT("LEFT_UPPERCUT")},
	{TEXT("LeftJabTextRef"), TEXT("LEFT_JAB")},
	{TEXT("LeftBodyPunchTextRef"), TEXT("LEFT_BODY_PUNCH")},
	{TEXT("LeftParryTextRef"), TEXT("LEFT_PARRY")},
	{TEXT("LeftSidestepTextRef"), TEXT("LEFT_SIDESTEP")},
	{TEXT("SpecialMoveTextRef"), TEXT("SPECIAL_MOVE")},
	{TEXT("BlockTextRef"), TEXT("BLOCK")},
	{TEXT("DashBackTextRef"), TEXT("DASH_BACK")},
	{TEXT("DashForwardTextRef"), TEXT("DASH_FORWARD")},
	{TEXT("DodgeTextRef"), TEXT("DODGE")},
	{TEXT("ClinchTextRef"), TEXT("CLINCH")},
	{TEXT("FocusPunchTextRef"), TEXT("FOCUS_PUNCH")},
	{TEXT("HaymakersTextRef"), TEXT("HAYMAKERS")},
	{TEXT("RightHookTextRef"), TEXT("RIGHT_HOOK")},
	{TEXT("RightUppercutTextRef"), TEXT("RIGHT_UPPERCUT")},
	{TEXT("RightJabTextRef"), TEXT("RIGHT_JAB")},
	{TEXT("RightBodyPunchTextRef"), TEXT("RIGHT_BODY_PUNCH")},
	{TEXT("RightParryTextRef"), TEXT("RIGHT_PARRY")},
	{TEXT("RightSidestepTextRef"), TEXT("RIGHT_SIDESTEP")},
};
}

void UPG2PopupMoveListWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnRelease(CloseButtonRef, &UPG2PopupMoveListWidget::CloseButtonReleased);
	for (const FMoveText& Move : MoveTexts)
	{
		// Translators may write a line break as two letters.
		const FString Text = GetText(TEXT("PAUSE"), Move.Key).Replace(TEXT("\\n"), TEXT("\n"));
		if (UPG2TextBlock* Block = Cast<UPG2TextBlock>(GetWidgetFromName(Move.Widget)))
			Block->SetString(Text);
	}
}

void UPG2PopupMoveListWidget::CloseButtonReleased()
{
	Dismiss();
}
