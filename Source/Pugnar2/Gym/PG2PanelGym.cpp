#include "Gym/PG2PanelGym.h"

#include "Career/PG2ControllerCareer.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Gym/PG2PanelMinigamesResults.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "MenuHUD/PG2HUD.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

struct UPG2PanelGym::FCardRow
{
	const TCHAR* Area;
	EMinigameType Minigame;
	EFighterStat Stat;
	const TCHAR* Picture;
	const TCHAR* Icon;
	const TCHAR* NameKey;
	const TCHAR* TypeKey;
	const TCHAR* DescriptionKey;
	const TCHAR* ButtonName;
	const TCHAR* StatIcon;
};

const UPG2PanelGym::FCardRow& UPG2PanelGym::GetRow(int32 Card)
{
	static const FCardRow Rows[CardCount] = {
		{TEXT("area_minigame_area_1"), EMinigameType::MT_HeavyBag, EFighterStat::EFS_Strength,
			TEXT("icon_heavy_bag_big"), TEXT("icon_heavy_bag"), TEXT("HEAVY_BAG"), TEXT("LBSTRENGTH"),
			TEXT("TRAINING STRENGTH_DES"), TEXT("HeavyBag"), TEXT("icon_strength")},
		{TEXT("area_minigame_area_2"), EMinigameType::MT_JumpingRope, EFighterStat::EFS_Stamina, TEXT("icon_rope"),
			TEXT("icon_jumping_rope"), TEXT("JUMPING_ROPE"), TEXT("LBSTAMINA"), TEXT("TRAINING STAMINA1_DES"),
			TEXT("JumpingRope"), TEXT("icon_stamina")},
		{TEXT("area_minigame_area_3"), EMinigameType::MT_SpeedBag, EFighterStat::EFS_Speed, TEXT("icon_hand_bag"),
			TEXT("icon_speed_bag"), TEXT("SPEED_BAG"), TEXT("LBSPEED"), TEXT("TRAINING SPEED1_DES"), TEXT("SpeedBag"),
			TEXT("icon_speed")},
	};
	return Rows[Card];
}

void UPG2PanelGym::Build()
{
	GetAssets()->AppendLayoutPanelGymMinigameTiles(LayoutsArray);
	for (int32 Card = 0; Card < CardCount; ++Card)
		BuildMinigameCard(Card);
	LeaderboardsButton = UPG2ControlButtonRhomboid::Create(
		this, TEXT("area_leaderboards_btn"), GetText(TEXT("TRAINING"), TEXT("TRAINING LEADERBOARDS")));
	LeaderboardsButton->Name = TEXT("BtnGymLeaderboards");
	LeaderboardsButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnLeaderboardsPressed.Broadcast(); });
}

void UPG2PanelGym::BuildMinigameCard(int32 Card)
{
	// All parts are placed as those of the first card, which then moves.
	UTWHUDObject* Frame = UTWHUDObject::Create(this, GetRow(0).Area);
	Frame->ScaleWidthByHUDFactor();
	MakeTileFace(Frame);
	UTWHUDImage* Picture = UTWHUDImage::Create(Frame, TEXT("icon_heavy_bag_big"));
	UTWHUDObject* Shade = UTWHUDObject::Create(Frame, TEXT("area_fade_gradient"));
	Shade->AnchorLeftToParentLayout();
	Picture->SetSize(Shade->GetSize() * 0.8f);
	Picture->SetImageIndex(UTWHUDAssets::FindLayout(LayoutsArray, GetRow(Card).Picture).ImageId, false, true);
	Picture->AlignTo(Shade, {0.5f, 0.5f}, {0.5f, 0.5f});
	MakeTexts(Card, Frame);
	MakePlayIcons(Card, Frame);
	MakeCardButtons(Card, Frame);
	Frame->PositionFromLayoutArea(GetRow(Card).Area);
}

void UPG2PanelGym::MakeTexts(int32 Card, UTWHUDObject* Frame)
{
	const FCardRow& Row = GetRow(Card);
	const UTWHUDTextBox* Type = UTWHUDTextBox::Create(Frame, TEXT("area_text_minigame_type"),
		FString::Printf(TEXT("<%s> %s"), Row.StatIcon, *GetText(TEXT("LEADERBOARDS"), Row.TypeKey)),
		{.Font = GetAssets()->FontHandle52,
			.Alignment = TBA_Left | TBA_Middle,
			.Color = PaletteGold,
			.AdjustPosition = EHOAP_LEFT});
	UTWHUDTextBox::Create(Frame, TEXT("area_text_minigame_name"), GetText(TEXT("LEADERBOARDS"), Row.NameKey),
		{.Font = GetAssets()->FontHandle72,
			.Alignment = TBA_Right | TBA_Middle,
			.Color = PaletteWhite,
			.AdjustPosition = EHOAP_RIGHT});
	UTWHUDTextBox* Description = UTWHUDTextBox::Create(Frame, TEXT("area_text_description"),
		GetText(TEXT("TRAINING"), Row.DescriptionKey),
		{.Font = GetAssets()->FontHandle40, .bWraps = true, .Alignment = TBA_Left | TBA_Top, .Color = PaletteGrey70});
	Description->ScaleWidthByHUDFactor();
	Description->SetSize(Description->GetSize() * FVector2D(0.98f, 1.15f));
	Description->AlignToX(Type, 0.0f, 0.0f);
	LevelTexts.Add(UTWHUDTextBox::Create(Frame, TEXT("area_text_count_minigame"), FString(),
		{.Font = GetAssets()->FontHandle72,
			.Alignment = TBA_Left | TBA_Middle,
			.Color = PaletteGold,
			.AdjustPosition = EHOAP_RIGHT}));
	// The area has room for two digits, and a level may have three.
	const FVector2D Room = LevelTexts.Last()->GetSize();
	LevelTexts.Last()->SetSize({Room.X * 1.6f, Room.Y});
}

void UPG2PanelGym::MakePlayIcons(int32 Card, UTWHUDObject* Frame)
{
	const int32 Icon = UTWHUDAssets::FindLayout(LayoutsArray, GetRow(Card).Icon).ImageId;
	for (int32 Play = 1; Play <= PlayCount; ++Play)
	{
		UTWHUDImage* Image =
			UTWHUDImage::Create(Frame, FName(FString::Printf(TEXT("area_small_icons_%d"), Play)), Icon);
		Image->SetImageIndex(Icon, false, true);
		Image->AnchorLeftToParentLayout();
		PlayIcons.Add(Image);
	}
	UTWHUDTextBox* Extra = UTWHUDTextBox::Create(Frame, TEXT("area_small_icons_3"), FString(),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Left | TBA_Middle});
	const UTWHUDImage* Last = PlayIcons.Last();
	const UTWHUDImage* Previous = PlayIcons[PlayIcons.Num() - 2];
	Extra->SetPositionX(2.0f * Last->GetPosition().X - Previous->GetPosition().X);
	Extra->SetSize({Extra->GetSize().X * 2.0f, Extra->GetSize().Y});
	ExtraPlaysTexts.Add(Extra);
}

void UPG2PanelGym::MakeCardButtons(int32 Card, UTWHUDObject* Frame)
{
	UPG2ControlButtonRhomboid* Play = UPG2ControlButtonRhomboid::Create(
		Frame, TEXT("area_play_btn"), GetText(TEXT("TRAINING"), TEXT("TRAINING PLAY")));
	Play->AnchorRightToParentLayout();
	Play->Name = FName(FString(TEXT("BtnPlay")) + GetRow(Card).ButtonName);
	Play->OnReleased.AddWeakLambda(
		this, [this, Card](UTWHUDButton*) { UPG2PanelGym::Play(*GetGameInstance(), GetRow(Card).Minigame); });
	PlayButtons.Add(Play);
	UPG2ControlButtonRhomboidCash* Refill = UPG2ControlButtonRhomboidCash::Create(Frame, TEXT("area_play_btn"),
		GetText(TEXT("TRAINING"), TEXT("REFILL")), FString(), {1}, {ECurrencyType::ECT_Coins});
	Refill->AnchorRightToParentLayout();
	Refill->Name = FName(FString(TEXT("BtnRefill")) + GetRow(Card).ButtonName);
	Refill->bCollapseWhenBought = false;
	Refill->OnReleased.AddWeakLambda(this, [this, Card](UTWHUDButton*) { this->Refill(Card); });
	RefillButtons.Add(Refill);
}

// --- What the fighter can do

UPG2FighterProfile* UPG2PanelGym::GetFighter() const
{
	return GetPlayerProfile()->GetCurrentFighter();
}

bool UPG2PanelGym::HasLeaderboards() const
{
	const UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer();
	return Server && Server->IsCheckedIn();
}

void UPG2PanelGym::OnShow()
{
	LeaderboardsButton->SetColor(HasLeaderboards() ? PaletteRed : PaletteGrey24);
	OnProfileChanged();
	UPG2PanelMinigamesResults::OpenIfThereAreAny(*GetHUD());
	GetGameInstance()->GetControllerGameEvents()->SendEvent(EGameEvent::GymEntered);
	GetGameInstance()->GetControllerOffers()->ShowTriggerOffer(EOfferTrigger::Gym);
}

void UPG2PanelGym::OnProfileChanged()
{
	for (int32 Card = 0; Card < CardCount; ++Card)
		RefreshMinigameCard(Card);
}

void UPG2PanelGym::RefreshMinigameCard(int32 Card)
{
	const EFighterStat Stat = GetRow(Card).Stat;
	const int32 Plays = GetFighter()->GetTrainingSlots(Stat);
	LevelTexts[Card]->SetText(FString::FromInt(GetFighter()->GetStat(Stat)));
	for (int32 Play = 0; Play < PlayCount; ++Play)
		PlayIcons[Card * PlayCount + Play]->SetColor(Plays > Play ? PaletteWhite : PaletteMidGrey);
	ExtraPlaysTexts[Card]->SetText(Plays > PlayCount ? FString::Printf(TEXT("+%d"), Plays - PlayCount) : FString());
	PlayButtons[Card]->SetActive(Plays > 0);
	RefillButtons[Card]->SetActive(Plays <= 0);
	RefillButtons[Card]->SetPriceList({GetRefillPrice()}, {ECurrencyType::ECT_Coins});
}

int32 UPG2PanelGym::GetRefillPrice() const
{
	const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	const UPG2ControllerRangeValues* Ranges = GetGameInstance()->GetControllerRangeValues();
	return Career && Ranges ? Ranges->GetMinigameCost(Career->GetFurthestContinent()) : 0;
}

void UPG2PanelGym::Play(UPG2GameInstance& Game, EMinigameType Minigame)
{
	int32 Card = 0;
	while (GetRow(Card).Minigame != Minigame)
		++Card;
	const FCardRow& Row = GetRow(Card);
	if (Game.GetPlayerProfile()->GetCurrentFighter()->GetTrainingSlots(Row.Stat) > 0)
		Game.GetMenuManager()->OpenMinigame(Minigame, false);
}

void UPG2PanelGym::Refill(int32 Card)
{
	const FCardRow& Row = GetRow(Card);
	// New settings may have come since the card was filled.
	if (!GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			RefillButtons[Card]->GetPrice(), ECurrencyType::ECT_Coins, FString(TEXT("Gym Refill ")) + Row.ButtonName))
		return;
	GetGameInstance()->GetControllerGameEvents()->RegisterEventOccurrence(
		EGameEvent::MinigameUnlocked, {{.Name = TEXT("MinigameType"), .StringValue = Row.ButtonName}});
	GetFighter()->SetTrainingSlots(Row.Stat, PlayCount);
	GetPlayerProfile()->Save();
	RefreshMinigameCard(Card);
}
