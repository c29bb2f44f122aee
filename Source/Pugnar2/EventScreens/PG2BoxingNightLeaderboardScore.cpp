#include "EventScreens/PG2BoxingNightLeaderboardScore.h"

#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Events/PG2TournamentService.h"
#include "EventScreens/PG2BoxingNightTimer.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"

void UPG2BoxingNightLeaderboardScore::Init(UTWHUDObject* NewParent)
{
	constexpr FLinearColor Ground(0.02f, 0.03f, 0.06f, 0.85f), Shadow(0.0f, 0.0f, 0.0f, 0.35f);
	constexpr FLinearColor Own(0.811f, 0.592f, 0.204f, 0.35f);
	Super::Init(NewParent, TEXT("area_player_stats_bar_1"));
	ScaleWidthByHUDFactor();
	UPG2ControlRectangle::Create(this, NAME_None, Ground)->SetSize({Size.X, Size.Y * 0.97f});
	for (const TCHAR* Area :
		{TEXT("area_tabel_name_shadow"), TEXT("area_tabel_stats_shadow"), TEXT("area_tabel_points_shadow")})
	{
		UPG2ControlRectangle* Column = UPG2ControlRectangle::Create(this, Area, Shadow);
		Column->ScaleWidthByHUDFactor();
		Column->SetSize({Column->GetSize().X, Size.Y * 0.97f});
	}
	Highlight = UPG2ControlRectangle::Create(this, NAME_None, Own);
	Highlight->SetSize({Size.X, Size.Y * 0.97f});
	Highlight->SetActive(false);
	Avatar = UPG2ControlPlayerAvatar::Create(this, TEXT("area_player_avatar"));
	PositionText = MakeText(TEXT("area_text_player_position"), TEXT("area_tabel_position_shadow"));
	NameText = MakeText(TEXT("area_text_player_name"), nullptr);
	LevelText = MakeText(TEXT("area_text_player_level"), TEXT("area_tabel_level_sum_shadow"));
	TimeText = MakeText(TEXT("area_text_player_points"), TEXT("area_tabel_points_shadow"));
	UTWHUDButton* Touch = UTWHUDButton::Create(this, TEXT("area_tabel_name_shadow"));
	Touch->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { ShowProfile(); });
}

/** In the middle of a column, or on the left of its own area. */
UTWHUDTextBox* UPG2BoxingNightLeaderboardScore::MakeText(const TCHAR* Area, const TCHAR* Column)
{
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(this, Area, FString(),
		{.Font = UPG2HUDAssets::Get()->FontHandle52, .Alignment = Column ? TBA_Centered : TBA_Left | TBA_Middle});
	if (Column)
	{
		Text->PositionFromLayoutArea(Column);
		const float Width = UTWHUDAssets::FindLayout(GetLayoutOwner()->LayoutsArray, Column).Size.X;
		Text->SetSize({Width * Owner->HorizontalStretch, Text->GetSize().Y});
	}
	Text->SetPositionY((Size.Y - Text->GetSize().Y) / 2.0f);
	return Text;
}

void UPG2BoxingNightLeaderboardScore::SetEntry(const FPG2Standing& Entry)
{
	const UPG2PlayerProfile* Player = Owner->GetGameInstance<UPG2GameInstance>()->GetPlayerProfile();
	const bool bOwn = Entry.AccountId == Player->GetAccountId();
	AccountId = Entry.AccountId;
	PositionText->SetText(FString::FromInt(Entry.Position + 1));
	NameText->SetText(Entry.Name);
	LevelText->SetText(FString::FromInt(Entry.Level));
	TimeText->SetText(UPG2BoxingNightTimer::FormatTime(Entry.Score));
	Highlight->SetActive(bOwn);
	Avatar->SetPlayer(AccountId, Entry.Avatar);
}

void UPG2BoxingNightLeaderboardScore::ShowProfile() const
{
	UPG2PanelNewProfile::Open(*CastChecked<APG2HUD>(Owner), AccountId, TEXT("BoxingNightLeaderboard"));
}
