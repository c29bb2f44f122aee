#include "EventScreens/PG2PopupTournamentIsOver.h"

#include "Controls/PG2ControlImageContent.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Events/EventRewards.h"
#include "Events/PG2ControllerTournaments.h"
#include "EventScreens/PG2ControlTournamentPlayerPlaceBox.h"
#include "EventScreens/PG2TournamentRewardLine.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2Utils.h"

void UPG2PopupTournamentIsOver::Open(APG2HUD& HUD)
{
	UPG2PopupTournamentIsOver* Popup = NewObject<UPG2PopupTournamentIsOver>();
	Popup->Init(HUD.GetPopupController());
	HUD.GetPopupController()->ShowPopup(Popup);
}

void UPG2PopupTournamentIsOver::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	Result = GetTournaments()->GetTournamentEndSettings();
	Assets.AppendLayoutPopupTournamentIsOver(LayoutsArray);
	MakeFrame(TEXT("area_popup_end_bg"), GetText(TEXT("TOUR_OVER")));
	for (const TCHAR* Area : {TEXT("area_blue_shadow"), TEXT("area_shadow2"), TEXT("area_shadow1")})
		MakeShade(Area);
	UPG2ControlImageContent::Create(this, TEXT("area_tournament_is_over_icon"))->ShowPicture(Result.Logo);
	UPG2ControlPlayerAvatar::Create(this, TEXT("area_player_avatar"))
		->SetPlayer(Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile());
	MakeText(TEXT("area_text_name_of_place"), UPG2ControlTournamentPlayerPlaceBox::DescribePlace(Result.Place + 1),
		Assets.FontHandle72, PaletteGold);
	MakeText(TEXT("area_text_name_of_points"), UPG2ControlTournamentPlayerPlaceBox::DescribePoints(Result.Score),
		Assets.FontHandle52, PaletteWhite);
	UTWHUDTextBox* Heading =
		MakeText(TEXT("area_text_name_of_rewards"), GetText(TEXT("TOUR_YREW")), Assets.FontHandle72, PaletteGold);
	if (!Result.SpecialReward.IsEmpty() && !Result.SpecialRewardName.IsEmpty())
		ShowSpecialReward(*Heading);
	ShowRewards();
	MakeButton(TEXT("area_btn_claim"), TEXT("BtnClaimTournament"), ::GetText(TEXT("LOTTERY"), TEXT("CLAIM")),
		[this] { OnClaimClicked(); });
	GetTournaments()->CountPlace(Result.Place);
}

void UPG2PopupTournamentIsOver::ShowSpecialReward(UTWHUDTextBox& Heading)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UTWHUDImage* Glow = MakeGlow(TEXT("area_Tournament_is_over_glow_2"));
	UTWHUDTextBox* Name =
		MakeText(TEXT("area_text_name_of_rewards"), Result.SpecialRewardName, Assets.FontHandle72, PaletteWhite);
	// Both stand where there is usually one.
	const float Height = Heading.GetSize().Y;
	Heading.SetPositionY(Heading.GetPosition().Y - Height * 0.6f);
	Heading.BringToFront();
	Name->SetPositionY(Name->GetPosition().Y + Height * 0.25f);
	Glow->AlignTo(Name, {0.5f, 0.5f}, {0.5f, 0.5f});
	const auto MakeLaurel = [&](bool bLeft)
	{
		constexpr float Aspect = 113.0f / 159.0f;
		const float LaurelHeight = Name->GetTextSize().Y * 1.1f;
		UTWHUDImage* Laurel =
			UTWHUDImage::Create(this, NAME_None, Assets.GetImageId(TEXT("IT_icon_prize_leaves_gold")));
		Laurel->SetSize({LaurelHeight * Aspect, LaurelHeight});
		Laurel->AlignTo(Name, {0.5f, 0.5f}, {0.5f, 0.5f});
		Laurel->bFlipX = bLeft;
		return Laurel;
	};
	Name->SetSideObjects(MakeLaurel(true), MakeLaurel(false));
}

void UPG2PopupTournamentIsOver::ShowRewards()
{
	// The lines stand in the middle, however many there are: the second alone, or the last two.
	constexpr int32 LineCount = 5;
	const TArray<FString> Parts = PG2Utils::SplitString(Result.Reward, TEXT(";"), true, true);
	const int32 First = Parts.Num() == 1 ? 2 : Parts.Num() == 2 ? 4 : 1;
	for (int32 Index = 0; Index < Parts.Num() && First + Index <= LineCount; ++Index)
	{
		const int32 Number = First + Index;
		MakeGlow(*FString::Printf(TEXT("area_Tournament_is_over_glow_%d"), Number));
		FPG2TournamentRewardLine::Make(
			this, TEXT("area_text_value_of_coins"), Number, UPG2HUDAssets::Get()->FontHandle72, TBA_Right | TBA_Middle)
			.SetReward(ChooseReward(*Owner->GetGameInstance<UPG2GameInstance>(), Parts[Index]));
	}
}

void UPG2PopupTournamentIsOver::OnClaimClicked()
{
	GetTournaments()->ClaimReward(Result);
	Dismiss();
}
