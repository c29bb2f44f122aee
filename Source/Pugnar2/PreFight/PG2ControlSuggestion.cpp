#include "PreFight/PG2ControlSuggestion.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlRhomboid.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Menu/PG2BoxerMenu.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2MenuPanel.h"
#include "OfferScreens/PG2PopupPrefightStorePack.h"
#include "PreFight/PG2ControlSuggestionCustomizable.h"
#include "PreFight/PG2ControlSuggestionFreeReward.h"
#include "PreFight/PG2ControlSuggestionSpecialMove.h"
#include "PreFight/PG2ControlSuggestionStat.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"

UPG2ControlSuggestion* UPG2ControlSuggestion::Create(
	UTWHUDObject* Parent, const FPG2PreFightSuggestion& Suggestion, const FName& Area)
{
	UClass* Class = UPG2ControlSuggestionFreeReward::StaticClass();
	if (Suggestion.Proposal.Item)
		Class = UPG2ControlSuggestionCustomizable::StaticClass();
	else if (!Suggestion.Proposal.SpecialMove.IsEmpty())
		Class = UPG2ControlSuggestionSpecialMove::StaticClass();
	else if (Suggestion.Proposal.Stat != EFighterStat::EFS_Max)
		Class = UPG2ControlSuggestionStat::StaticClass();
	UPG2ControlSuggestion* Control = NewObject<UPG2ControlSuggestion>(GetTransientPackage(), Class);
	Control->Init(Parent, Suggestion, Area);
	return Control;
}

void UPG2ControlSuggestion::Init(UTWHUDObject* NewParent, const FPG2PreFightSuggestion& Suggestion, const FName& Area)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	// The layout only describes the first frame.
	Super::Init(NewParent, TEXT("area_statistics_frame_1"));
	ScaleWidthByHUDFactor();
	Proposal = Suggestion.Proposal;
	Category = Suggestion.Name;
	UPG2MenuPanel::MakeTileFace(this);

	UPG2ControlRectangle* HeadlineGround =
		UPG2ControlRectangle::Create(this, TEXT("area_text_bg"), FLinearColor(0.113f, 0.113f, 0.113f));
	HeadlineGround->SetPosition({0.0f, 0.0f});
	HeadlineGround->SetSize({Size.X, HeadlineGround->GetSize().Y});
	UPG2ControlRhomboid* PictureGround =
		UPG2ControlRhomboid::Create(this, TEXT("area_statistics_rhombus"), FLinearColor(0.203f, 0.58f, 0.074f));
	PictureGround->AnchorLeftToParentLayout();
	// Its lower left corner is that of the frame.
	const float Slant = PictureGround->GetSlantWidth();
	PictureGround->SetPositionX(PictureGround->GetPosition().X + Slant);
	PictureGround->SetSize(PictureGround->GetSize() - FVector2D(Slant, 0.0f));
	Picture = UTWHUDImage::Create(this, TEXT("area_item_view_1"), INDEX_NONE, EHOAP_LEFT);
	HeadlineText = UTWHUDTextBox::Create(this, TEXT("area_text"), GetText(TEXT("ITEM HEADLINE"), Suggestion.Headline),
		{.Font = Assets.FontHandle52, .Alignment = TBA_Left | TBA_Middle, .AdjustPosition = EHOAP_LEFT});
	DescriptionText = UTWHUDTextBox::Create(this, TEXT("area_text_rare_items_des"), FString(),
		{.Font = Assets.FontHandle52, .bWraps = true, .Alignment = TBA_Left | TBA_Top});
	DescriptionText->AlignToX(HeadlineText, 0.0f, 0.0f);
	Button = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_equip"), FString());
	Button->AnchorRightToParentLayout();
	Button->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnButton(); });
	DescriptionText->SetSize({GetRoomFrom(DescriptionText->GetPosition().X), DescriptionText->GetSize().Y});
	Fill();
	PositionFromLayoutArea(Area);
	bFree = IsFree();
}

void UPG2ControlSuggestion::OnButton()
{
	if (!Act())
		return;
	bUntouched = false;
	SendSuggestionEvent();
	Button->SetActive(false);
	UTWHUDImage* Done = UTWHUDImage::Create(this, NAME_None, UPG2HUDAssets::Get()->GetImageId(TEXT("IT_icon_checked")));
	Done->AlignTo(Button, {0.5f, 0.5f}, {0.5f, 0.5f});
	GetGameInstance()->GetPlayerProfile()->Save();
	OnSuggestionUsed.Broadcast();
}

void UPG2ControlSuggestion::SendSuggestionEvent() const
{
	UPG2ControllerGameEvents* Events = GetGameInstance()->GetControllerGameEvents();
	if (!Events)
		return;
	const FString Action = bUntouched ? TEXT("none") : GetActionText();
	Events->RegisterEventOccurrence(bFree ? EGameEvent::SuggestionWorn : EGameEvent::SuggestionBought,
		{{.Name = TEXT("Category"), .StringValue = Category}, {.Name = TEXT("Action"), .StringValue = Action}});
}

void UPG2ControlSuggestion::SetPicture(const FString& AtlasItem)
{
	Picture->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(*AtlasItem), false, true);
}

void UPG2ControlSuggestion::SetDescription(const FString& Text)
{
	DescriptionText->SetText(Text);
}

float UPG2ControlSuggestion::GetRoomFrom(float Left) const
{
	const float Gap = 0.18f * Button->GetSize().Y;
	return Button->GetPosition().X - Gap - Left;
}

void UPG2ControlSuggestion::AddStatChange(EFighterStat Stat, int32 Change)
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	UTWHUDImage* Icon = UTWHUDImage::Create(this, TEXT("area_icon_stats_1"));
	const FVector2D IconSize = Icon->GetSize();
	// There may be four of them beside the button.
	const float Step = FMath::Min(2.9f * IconSize.X, GetRoomFrom(DescriptionText->GetPosition().X) / 4.0f);
	// The name stays on its own line, however long it is.
	DescriptionText->SetWordWrap(false);
	DescriptionText->SetSize({DescriptionText->GetSize().X, Icon->GetPosition().Y - DescriptionText->GetPosition().Y});
	Icon->SetPositionX(DescriptionText->GetPosition().X + NextChange);
	NextChange += Step;
	Icon->SetImageIndex(Assets.GetImageId(GetStatIconName(Stat)), false, true);
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(this, TEXT("area_text_stats_bonus_1"),
		FString::Printf(TEXT("%+d %s"), Change, Change > 0 ? TEXT("<arrow_green_up>") : TEXT("<arrow_red_down>")),
		{.Font = Assets.FontHandle40, .Alignment = TBA_Left | TBA_Middle});
	Text->SetSize({Step - 1.15f * IconSize.X, IconSize.Y});
	Text->AlignTo(Icon, {1.15f, 0.5f}, {0.0f, 0.5f});
}

void UPG2ControlSuggestion::AddNote(const FString& Note)
{
	UTWHUDTextBox* Text = UTWHUDTextBox::Create(this, TEXT("area_icon_stats_1"), Note,
		{.Font = UPG2HUDAssets::Get()->FontHandle32,
			.bWraps = true,
			.Alignment = TBA_Left | TBA_Middle,
			.Color = PalettePaleGold});
	const float Gap = 16.0f * Owner->UIScale;
	const float Left = DescriptionText->GetPosition().X + NextChange + Gap;
	Text->SetPositionX(Left);
	Text->SetSize({GetRoomFrom(Left), Text->GetSize().Y});
}

void UPG2ControlSuggestion::SetButton(const FString& Caption, const FLinearColor& Color)
{
	Button->SetCaption(Caption);
	Button->SetColor(Color);
}

void UPG2ControlSuggestion::SetPriceButton(int32 Price, ECurrencyType Currency)
{
	Button->Caption->SetPriceText(FString(), Price, Currency);
	Button->SetColor(PaletteGreen);
}

bool UPG2ControlSuggestion::HasMoney(const FCustomizable::FPrice& Price) const
{
	return UPG2PopupPrefightStorePack::CheckMoney(
		Owner->RootObject, Price.Currency == ECurrencyType::ECT_Gems, Price.Amount);
}

UPG2GameInstance* UPG2ControlSuggestion::GetGameInstance() const
{
	return Owner->GetGameInstance<UPG2GameInstance>();
}

APG2HUD* UPG2ControlSuggestion::GetHUD() const
{
	return CastChecked<APG2HUD>(Owner);
}

UPG2FighterProfile* UPG2ControlSuggestion::GetFighter() const
{
	return GetGameInstance()->GetPlayerProfile()->GetCurrentFighter();
}

void UPG2ControlSuggestion::ShowFighter() const
{
	if (APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
		Boxer->SetProfile(GetFighter());
}
