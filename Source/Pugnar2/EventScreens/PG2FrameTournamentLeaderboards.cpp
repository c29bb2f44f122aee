#include "EventScreens/PG2FrameTournamentLeaderboards.h"

#include "Controls/PG2Border.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Events/PG2TournamentService.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"

namespace
{
struct FRowColors
{
	FLinearColor Player;
	FLinearColor Sides;
};
constexpr float RowOpacity = 0.6f;
constexpr FLinearColor FromBytes(float R, float G, float B)
{
	return {R / 255.0f, G / 255.0f, B / 255.0f, RowOpacity};
}
/** Even lines, then odd ones; for each of them the usual colours, then the golden ones. */
constexpr FRowColors RowColors[2][2] = {
	{{FromBytes(32, 33, 38), FromBytes(27, 28, 33)}, {FromBytes(121, 99, 50), FromBytes(99, 80, 40)}},
	{{FromBytes(51, 55, 66), FromBytes(45, 49, 60)}, {FromBytes(209, 165, 71), FromBytes(187, 142, 47)}},
};
}

void UPG2FrameTournamentLeaderboards::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent, TEXT("area_player_frame_standings"));
	ScaleWidthByHUDFactor();
	const auto MakeSector = [this](const TCHAR* Area)
	{
		UPG2ControlRectangle* Sector = UPG2ControlRectangle::Create(this, Area, PaletteBlack);
		Sector->ScaleWidthByHUDFactor();
		return Sector;
	};
	PlaceSector = MakeSector(TEXT("area_place_sector"));
	PlayerSector = MakeSector(TEXT("area_player_sector"));
	PointsSector = MakeSector(TEXT("area_points_sector"));
	PlaceText = MakeText(TEXT("area_place_sector"));
	PointsText = MakeText(TEXT("area_points_sector"));
	Avatar = UPG2ControlPlayerAvatar::Create(this, TEXT("area_avatar_standings"));
	Avatar->SetPositionX(PlayerSector->GetPosition().X + Avatar->GetSize().X / 3.0f);
	NameText = MakeText(TEXT("area_text_name_of_player"));
	NameText->SetAlignment(TBA_Left | TBA_Middle);
	NameText->SetPosition({Avatar->GetPosition().X + Avatar->GetSize().X * 4.0f / 3.0f, 0.0f});
	NameText->SetSize({NameText->GetSize().X, Size.Y});
	UTWHUDButton* Touch = UTWHUDButton::Create(this, TEXT("area_player_sector"));
	Touch->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnClicked(); });
	// Around the row there is no room: the next one would cover it.
	Border = UPG2Border::Create(this);
	Border->SetInnerGlow(true);
	Border->SetScale(0.5f);
}

UTWHUDTextBox* UPG2FrameTournamentLeaderboards::MakeText(const TCHAR* Area)
{
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(
		this, Area, FString(), {.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = TBA_Centered});
	Text->ScaleWidthByHUDFactor();
	return Text;
}

void UPG2FrameTournamentLeaderboards::SetData(const FPG2Standing& Entry, int32 FirstPlaceRange)
{
	const UPG2PlayerProfile* Player = Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile();
	const bool bOwn = Entry.AccountId == Player->GetAccountId(), bGolden = Entry.Position < FirstPlaceRange;
	const FRowColors& Colors = RowColors[Entry.Position % 2 == 1][bGolden];
	AccountId = Entry.AccountId;
	PlaceSector->SetColor(Colors.Sides);
	PlayerSector->SetColor(Colors.Player);
	PointsSector->SetColor(Colors.Sides);
	PlaceText->SetText(
		GetText(TEXT("TOURNAMENTS"), TEXT("TOUR_PLACE")).Replace(TEXT("<X>"), *FString::FromInt(Entry.Position + 1)));
	NameText->SetText(Entry.Name);
	PointsText->SetText(FString::FromInt(Entry.Score) + TEXT(" ") + GetText(TEXT("CAREER"), TEXT("CAREER_POINTS")));
	for (UTWHUDTextBox* Text : {PlaceText, NameText, PointsText})
		Text->SetTextColor(bGolden ? PaletteGold : PaletteWhite);
	Avatar->SetPlayer(AccountId, Entry.Avatar);
	Border->SetActive(bOwn);
}

void UPG2FrameTournamentLeaderboards::OnClicked() const
{
	UPG2PanelNewProfile::Open(*CastChecked<APG2HUD>(Owner), AccountId, TEXT("TournamentLeaderboard"));
}
