#include "Menu/PG2PanelTopBar.h"

#include "Controls/PG2ControlFillBar.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/TopBarTexts.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Palette.h"

struct UPG2PanelTopBar::FEntry
{
	const TCHAR* Area;
	/** Null for a button without one. */
	const TCHAR* Icon;
	const TCHAR* Slash;
	/** Null for the refill of the condition. */
	const TCHAR* MenuName;
};

void UPG2PanelTopBar::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	UPG2HUDAssets* Assets = Cast<UPG2HUDAssets>(Owner->Images);
	Assets->FillLayoutTopBar(LayoutsArray);
	ApplyLayout(LayoutsArray, TEXT("area_top_bar"));
	ScaleWidthByHUDFactor();
	bWantsTick = true;
	MakeBackground();

	UTWHUDButton* Profile = MakeButton({TEXT("area_btn_profile"), nullptr, TEXT("menu_pasek_1"), TEXT("newProfile")});
	Avatar = UPG2ControlPlayerAvatar::Create(Profile, TEXT("avatar"));
	Avatar->AnchorLeftToParentLayout();
	NameText = MakeText(Profile, TEXT("area_text_playername"), Assets->FontHandle52);
	RecordText = MakeText(Profile, TEXT("area_text_player_swins"), Assets->FontHandle40);

	UTWHUDButton* Level = MakeButton({TEXT("area_btn_level"), nullptr, TEXT("menu_pasek_2"), TEXT("gym")});
	ExperienceBar = UPG2ControlFillBar::Create(Level, TEXT("area_expbar_progressbar"), true);
	ExperienceBar->AnchorLeftToParentLayout();
	LevelText = MakeText(Level, TEXT("area_text_level"), Assets->FontHandle52);

	UTWHUDButton* Condition =
		MakeButton({TEXT("area_btn_condition"), TEXT("icon_condition"), TEXT("menu_pasek_gold_1"), nullptr});
	ConditionText = MakeText(Condition, TEXT("area_text_condition"), Assets->FontHandle52);
	InfinityIcon = UTWHUDImage::Create(Condition, TEXT("icon_infinity_gold"), INDEX_NONE, EHOAP_LEFT);
	CoinsText = MakeAmount({TEXT("area_btn_coins"), TEXT("soft_currency"), TEXT("menu_pasek_gold_2"), TEXT("store")},
		TEXT("area_text_coins"));
	DiamondsText =
		MakeAmount({TEXT("area_btn_respect"), TEXT("hard_currency"), TEXT("menu_pasek_gold_3"), TEXT("store")},
			TEXT("area_text_respect"));
	MakeButton({TEXT("area_btn_options"), TEXT("icon_options"), TEXT("menu_pasek_7"), TEXT("options")});
	OnShow();
}

void UPG2PanelTopBar::MakeBackground()
{
	for (const TCHAR* Area : {TEXT("top_bar_1"), TEXT("top_bar_2"), TEXT("line_gold")})
		UTWHUDImage::Create(this, Area)->ScaleWidthByHUDFactor();
}

UTWHUDButton* UPG2PanelTopBar::MakeButton(const FEntry& Entry)
{
	UTWHUDImage::Create(this, Entry.Slash);
	UTWHUDButton* Button = UTWHUDButton::Create(this, Entry.Area);
	Button->ScaleWidthByHUDFactor();
	if (Entry.Icon)
		UTWHUDImage::Create(Button, Entry.Icon, INDEX_NONE, EHOAP_LEFT);
	Button->OnReleased.AddWeakLambda(this,
		[this, MenuName = Entry.MenuName](UTWHUDButton*)
		{
			APG2HUD* HUD = Cast<APG2HUD>(Owner);
			if (!HUD || !HUD->GetNavigation() || HUD->CheckPopupVisible())
				return;
			if (MenuName)
				HUD->GetNavigation()->OpenPanel(MenuName);
			else
				HUD->GetNavigation()->OpenEnergyRefill();
		});
	return Button;
}

UTWHUDTextBox* UPG2PanelTopBar::MakeText(UTWHUDButton* Button, const TCHAR* Area, int32 Font)
{
	return UTWHUDTextBox::Create(Button, Area, FString(), {.Font = Font, .AdjustPosition = EHOAP_LEFT});
}

UTWHUDTextBox* UPG2PanelTopBar::MakeAmount(const FEntry& Entry, const TCHAR* Area)
{
	// Large amounts need the room up to the slash as well.
	const FVector2D Room(45.0f * Owner->UIScale, 0.0f);
	UTWHUDTextBox* Box = MakeText(MakeButton(Entry), Area, Cast<UPG2HUDAssets>(Owner->Images)->FontHandle52);
	Box->SetAlignment(TBA_Right | TBA_Middle);
	Box->SetPosition(Box->GetPosition() - Room);
	Box->SetSize(Box->GetSize() + Room);
	return Box;
}

UPG2PlayerProfile* UPG2PanelTopBar::GetPlayerProfile() const
{
	const UPG2GameInstance* GameInstance = Owner->GetGameInstance<UPG2GameInstance>();
	return GameInstance ? GameInstance->GetPlayerProfile() : nullptr;
}

void UPG2PanelTopBar::OnShow()
{
	UPG2PlayerProfile* Profile = GetPlayerProfile();
	if (!Profile)
		return;
	const UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	NameText->SetText(GetShownName(*Fighter));
	RecordText->SetText(Fighter->GetRecordText());
	Avatar->SetPlayer(Profile);
	ShowBalances(*Profile);
}

void UPG2PanelTopBar::ShowBalances(UPG2PlayerProfile& Profile)
{
	const auto Show = [](UTWHUDTextBox* Box, const FString& Text)
	{
		if (!Box->GetText().Equals(Text))
			Box->SetText(Text);
	};
	const UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	Show(LevelText, TopBarTexts::GetLevel(Profile));
	ExperienceBar->SetFillValue(0, Fighter->GetLevelProgress());
	const bool bUnlimited = Profile.HasUnlimitedCondition();
	InfinityIcon->bVisible = bUnlimited;
	Show(ConditionText, TopBarTexts::GetCondition(Profile));
	Show(CoinsText, FormatThousands(Profile.GetCoins()));
	Show(DiamondsText, FormatThousands(Profile.GetGems()));
}

void UPG2PanelTopBar::Tick(float DeltaSeconds)
{
	// Many features change what the player has; none of them needs to tell the bar.
	if (UPG2PlayerProfile* Profile = GetPlayerProfile())
		ShowBalances(*Profile);
}
