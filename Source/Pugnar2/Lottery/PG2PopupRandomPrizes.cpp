#include "Lottery/PG2PopupRandomPrizes.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlReward.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/LotteryTable.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

UPG2PopupRandomPrizes* UPG2PopupRandomPrizes::Create(UTWHUDObject* Parent, const FString& Title,
	const TArray<TSharedPtr<FDailyLotteryReward>>& Prizes, int32 RepickPrice)
{
	UPG2PopupRandomPrizes* Popup = Make<UPG2PopupRandomPrizes>(Parent);
	Popup->Build(Title, Prizes, RepickPrice);
	return Popup;
}

void UPG2PopupRandomPrizes::Build(
	const FString& Title, const TArray<TSharedPtr<FDailyLotteryReward>>& Prizes, int32 RepickPrice)
{
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	SetSize(Owner->GetScreenSize());
	Assets->AppendLayoutPopupRandomPrizes(LayoutsArray);
	UPG2MenuPanel::MakeWideFace(this, TEXT("area_tile_popup"));
	for (const TCHAR* Picture : {TEXT("background_splendor"), TEXT("line_adjustable_1"), TEXT("line_adjustable_2"),
			 TEXT("icon_star_1"), TEXT("icon_star_2")})
		UTWHUDImage::Create(this, Picture);
	const auto Write = [&](const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color)
	{ UTWHUDTextBox::Create(this, Area, Text, {.Font = Font, .Alignment = TBA_Centered, .Color = Color}); };
	Write(TEXT("area_text_popup_title"), Title, Assets->FontHandle72, PaletteGold);
	Write(
		TEXT("area_text_popup_theme"), GetText(TEXT("STORE"), TEXT("YOUR_PRIZES")), Assets->FontHandle52, PaletteWhite);
	ShowPrizes(Prizes);

	const auto MakeButton =
		[&](const TCHAR* Area, const FString& Caption, const FLinearColor& Color, FSimpleDelegate& Event)
	{
		UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, Caption);
		Button->SetColor(Color);
		Button->OnReleased.AddWeakLambda(this, [&Event](UTWHUDButton*) { Event.ExecuteIfBound(); });
	};
	if (RepickPrice > 0)
		MakeButton(TEXT("area_btn_try_again"),
			GetText(TEXT("LOTTERY"), TEXT("REPICK")) + TEXT("  ")
				+ LotteryTable::GetPriceText(RepickPrice, TEXT("COINS")),
			PaletteSlate, OnRepickClicked);
	MakeButton(TEXT("area_btn_thanks"), GetText(TEXT("LOTTERY"), TEXT("CLAIM")), PaletteRed, OnClaimClicked);
}

void UPG2PopupRandomPrizes::ShowPrizes(const TArray<TSharedPtr<FDailyLotteryReward>>& Prizes)
{
	UPG2ControlStandardScrollbox* List = UPG2ControlStandardScrollbox::Create(this, TEXT("area_prizes_scrollbox"));
	List->bClipChildren = List->bClipTouches = true;
	const float Width = List->GetSize().X;
	const float Height = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("reward_square")).Size.Y;
	for (int32 Index = 0; Index < Prizes.Num(); ++Index)
	{
		UTWHUDObject* Line = UTWHUDObject::Create(List->ScrollArea);
		Line->SetSize({Width, Height});
		Line->SetPositionY(static_cast<float>(Index) * Height);
		UTWHUDTextBox* Text = UTWHUDTextBox::Create(Line, NAME_None, FString(),
			{.Font = UPG2HUDAssets::Get()->FontHandle52, .bWraps = true, .Alignment = TBA_Left | TBA_Middle});
		Text->SetPosition({Height * 1.2f, 0.0f});
		Text->SetSize({Width - Height * 1.2f, Height});
		UPG2ControlReward* Reward = UPG2ControlReward::Create(Line, NAME_None, Text);
		Reward->SetSize(FVector2D(Height));
		Reward->SetReward_NEW(Prizes[Index].Get());
	}
	List->ScrollArea->SetSize({Width, static_cast<float>(Prizes.Num()) * Height});
}
