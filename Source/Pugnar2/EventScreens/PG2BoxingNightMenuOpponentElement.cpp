#include "EventScreens/PG2BoxingNightMenuOpponentElement.h"

#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2CareerSettings.h"
#include "Customization/BoxerPortrait.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2BoxingNightMenuOpponentElement::SetOpponent(const FEventOpponent& Opponent, int32 Index, int32 BeatenCount)
{
	constexpr int32 WithoutEnd = 0;
	constexpr int32 GlowCount = 3;
	constexpr FLinearColor Dark(0.16f, 0.18f, 0.24f);
	const bool bBlocked = Index > BeatenCount;
	AnimHoverActive = Index == BeatenCount;
	WidgetHelpers::SetText(TextNameRef, Opponent.DisplayName);
	WidgetHelpers::Show(CanvasWonRef, Index < BeatenCount);
	WidgetHelpers::Show(CanvasCurrentRef, AnimHoverActive);
	WidgetHelpers::Show(CanvasBlockRef, bBlocked);
	if (ImageGlowRef)
		ImageGlowRef->ShowAtlasItem(
			FString::Printf(TEXT("IT_Boxing_night_interior_boxer_frame_boxer_glow_%d"), (Index + 1) % GlowCount + 1));
	if (ImageFlagRef)
		ImageFlagRef->ShowAtlasItem(UPG2CareerMenuStageOpponentTileWidget::GetFlag(Opponent.Country));
	if (ImageBoxerRef)
	{
		BoxerPortrait::Show(*ImageBoxerRef, Opponent, UPG2CareerMenuStageOpponentTileWidget::GetPortrait(Opponent),
			Index % BoxerPortrait::PoseCount);
		ImageBoxerRef->SetColorAndOpacity(bBlocked ? Dark : FLinearColor::White);
	}
	if (AnimHoverActive)
		PlayAnimation(AnimationHoverRef, 0.0f, WithoutEnd);
}
