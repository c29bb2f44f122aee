#include "Lottery/PG2PopupRandomPrizes.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlReward.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "Lottery/LotteryTable.h"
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
	const FVector2D Frame = Size * FVector2D(0.86f, 0.62f), Place = (Size - Frame) * 0.5f;
	const auto MakeBox = [this](const FVector2D& At, const FVector2D& BoxSize, const FLinearColor& Color)
	{
		UPG2ControlRectangle* Box = UPG2ControlRectangle::Create(this, NAME_None, Color);
		Box->SetPosition(At);
		Box->SetSize(BoxSize);
		return Box;
	};
	const FVector2D Edge(FMath::Max(6.0f * Owner->UIScale, 2.0f));
	MakeBox(Place, Frame, PaletteGold);
	MakeBox(Place + Edge, Frame - Edge * 2.0f, PaletteBlack)
		->SetVerticalGradient({0.045f, 0.065f, 0.12f}, {0.012f, 0.016f, 0.035f});
	UTWHUDTextBox* Header =
		UTWHUDTextBox::Create(this, NAME_None, Title, Assets->FontHandle72, false, TBA_Centered, PaletteGold);
	Header->SetPosition(Place);
	Header->SetSize({Frame.X, Frame.Y * 0.17f});

	const FVector2D Room(Frame.X / static_cast<float>(FMath::Max(Prizes.Num(), 1)), Frame.Y * 0.58f);
	for (int32 Index = 0; Index < Prizes.Num(); ++Index)
		MakePrize(*Prizes[Index], Place + FVector2D(Room.X * static_cast<float>(Index), Frame.Y * 0.17f), Room);

	const auto MakeButton = [&](float Left, const FString& Caption, const FLinearColor& Color, FSimpleDelegate& Event)
	{
		UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, NAME_None, Caption);
		Button->SetSize({Frame.X * 0.36f, Frame.Y * 0.14f});
		Button->SetPosition(Place + FVector2D(Frame.X * Left, Frame.Y * 0.8f));
		Button->SetColor(Color);
		Button->OnReleased.AddWeakLambda(this, [&Event](UTWHUDButton*) { Event.ExecuteIfBound(); });
	};
	if (RepickPrice > 0)
		MakeButton(0.08f,
			GetText(TEXT("LOTTERY"), TEXT("REPICK")) + TEXT("  ")
				+ LotteryTable::GetPriceText(RepickPrice, TEXT("COINS")),
			PaletteSlate, OnRepickClicked);
	MakeButton(0.56f, GetText(TEXT("LOTTERY"), TEXT("CLAIM")), PaletteRed, OnClaimClicked);
}

void UPG2PopupRandomPrizes::MakePrize(const FDailyLotteryReward& Prize, const FVector2D& Place, const FVector2D& Room)
{
	UTWHUDTextBox* Text =
		UTWHUDTextBox::Create(this, NAME_None, FString(), UPG2HUDAssets::Get()->FontHandle40, true, TBA_Centered);
	Text->SetPosition(Place + Room * FVector2D(0.06f, 0.68f));
	Text->SetSize(Room * FVector2D(0.88f, 0.3f));
	UPG2ControlReward* Reward = UPG2ControlReward::Create(this, NAME_None, Text);
	Reward->SetSize(FVector2D(FMath::Min(Room.X * 0.8f, Room.Y * 0.64f)));
	Reward->SetPosition(Place + FVector2D((Room.X - Reward->GetSize().X) * 0.5f, 0.0f));
	Reward->SetReward_NEW(&Prize);
}
