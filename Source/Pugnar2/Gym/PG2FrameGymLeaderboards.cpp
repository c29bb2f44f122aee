#include "Gym/PG2FrameGymLeaderboards.h"

#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "ServerData/PG2CustomDataManager.h"
#include "Shared/PG2Palette.h"

UPG2FrameGymLeaderboards* UPG2FrameGymLeaderboards::Create(UTWHUDObject* Parent)
{
	constexpr FLinearColor Ground(0.02f, 0.03f, 0.06f, 0.85f), Shadow(0.0f, 0.0f, 0.0f, 0.35f);
	constexpr FLinearColor Own(0.811f, 0.592f, 0.204f, 0.35f);
	UPG2FrameGymLeaderboards* Row = Make<UPG2FrameGymLeaderboards>(Parent, TEXT("area_player_stats_bar_1"));
	Row->ScaleWidthByHUDFactor();
	const FVector2D Room = Row->GetSize() * FVector2D(1.0f, 0.97f);
	UPG2ControlRectangle::Create(Row, NAME_None, Ground)->SetSize(Room);
	for (const TCHAR* Area : {TEXT("area_tabel_name_shadow"), TEXT("area_tabel_points_shadow")})
	{
		UPG2ControlRectangle* Column = UPG2ControlRectangle::Create(Row, Area, Shadow);
		Column->ScaleWidthByHUDFactor();
		Column->SetSize({Column->GetSize().X, Room.Y});
	}
	Row->Highlight = UPG2ControlRectangle::Create(Row, NAME_None, Own);
	Row->Highlight->SetSize(Room);
	Row->Avatar = UPG2ControlPlayerAvatar::Create(Row, TEXT("area_player_avatar"));
	Row->PlaceText = Row->MakeText(TEXT("area_text_player_position"), TBA_Centered);
	Row->NameText = Row->MakeText(TEXT("area_text_player_name"), TBA_Left | TBA_Middle);
	Row->ValueText = Row->MakeText(TEXT("area_text_player_level"), TBA_Centered);
	Row->ScoreText = Row->MakeText(TEXT("area_text_player_points"), TBA_Centered);
	UTWHUDButton* Touch = UTWHUDButton::Create(Row);
	Touch->SetSize(Row->GetSize());
	Touch->bAnimateOnTouch = false;
	Touch->OnReleased.AddWeakLambda(Row, [Row](UTWHUDButton*) { Row->ShowProfile(); });
	return Row;
}

UTWHUDTextBox* UPG2FrameGymLeaderboards::MakeText(const TCHAR* Area, int32 Alignment)
{
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(
		this, Area, FString(), {.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = Alignment});
	Text->SetPositionY((Size.Y - Text->GetSize().Y) / 2.0f);
	return Text;
}

void UPG2FrameGymLeaderboards::SetData(const TSharedPtr<FLeaderboardEntry>& Entry, const UPG2CustomDataManager& Facts)
{
	const UPG2PlayerProfile* Player = Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile();
	const bool bOwn = Entry->AccountId == Player->GetAccountId();
	const TSharedPtr<FJsonObject> Data = Entry->Player ? Entry->Player->AppData : nullptr;
	AccountId = Entry->AccountId;
	PlaceText->SetText(FString::FromInt(Entry->Position + 1));
	NameText->SetText(Entry->Player ? Entry->Player->Name : FString());
	// Without data the manager would tell the player's own level.
	ValueText->SetText(FString::FromInt(Data ? Facts.GetLevel(Data) : 0));
	ScoreText->SetText(FString::FromInt(Entry->Score));
	Highlight->SetActive(bOwn);
	Avatar->SetPlayer(AccountId, Data ? Facts.GetAvatar(Data) : FString());
}

void UPG2FrameGymLeaderboards::ShowProfile() const
{
	UPG2PanelNewProfile::Open(*CastChecked<APG2HUD>(Owner), AccountId, TEXT("GymLeaderboards"));
}
