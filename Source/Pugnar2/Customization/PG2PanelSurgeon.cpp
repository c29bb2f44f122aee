#include "Customization/PG2PanelSurgeon.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlNavigationBar.h"
#include "Controls/PG2ControlSlider.h"
#include "Customization/PG2PanelFighterCreatorBody.h"
#include "Customization/PG2PanelFighterCreatorFace.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"

namespace
{
constexpr int32 SummaryTab = 3;
const TCHAR* const TabKeys[] = {TEXT("FIGHTER_CREATOR_RACE"), TEXT("BODY"), TEXT("FACE"), TEXT("TOTAL_COST_EDITOR")};

bool IsBodyMorph(int32 Morph)
{
	return Morph >= static_cast<int32>(EMorphType::EMT_Morph_CHEST)
		&& Morph <= static_cast<int32>(EMorphType::EMT_Morph_STRENGTH);
}

/** What origin and fights change by themselves costs nothing. */
bool IsFaceMorph(int32 Morph)
{
	return !IsBodyMorph(Morph)
		&& !(Morph >= static_cast<int32>(EMorphType::EMT_Morph_Face_LATINO)
			&& Morph <= static_cast<int32>(EMorphType::EMT_Morph_Face_ASIAN))
		&& Morph < static_cast<int32>(EMorphType::EMT_Morph_Eye_Damage_R);
}
}

FSurgeonBill FSurgeonBill::Make(const FFighterAppearance& Before, const FFighterAppearance& Now,
	const UPG2FighterCreatorStatsManager& Prices, int32 ChangedHairColors)
{
	bool bBody = false;
	// Another origin brings its own eyes.
	const bool bEyesOfOrigin = Now.Race != Before.Race && Now.EyesColor == Prices.GetRaceEyeColor(Now.Race);
	bool bFace = Now.EyesColor != Before.EyesColor && !bEyesOfOrigin;
	for (int32 Morph = 0; Morph < MorphCount; ++Morph)
	{
		const bool bChanged = Before.Morphs[Morph] != Now.Morphs[Morph];
		bBody |= bChanged && IsBodyMorph(Morph);
		bFace |= bChanged && IsFaceMorph(Morph);
	}
	FSurgeonBill Bill;
	Bill.Race = Prices.GetChangeRacePrice() * ((Before.Race != Now.Race) + (Before.SkinTone != Now.SkinTone));
	Bill.Body = bBody ? Prices.GetChangeBodyPrice() : 0;
	Bill.Face = Prices.GetChangeFacePrice() * (bFace + ChangedHairColors);
	return Bill;
}

void UPG2PanelSurgeon::Build()
{
	GetAssets()->FillLayoutPanelSurgeonSummary(LayoutsArray);
	GetAssets()->FillLayoutPanelSurgeonButtons(LayoutsArray);
	GetAssets()->FillLayoutPanelFighterCreatorBody(LayoutsArray);
	GetAssets()->FillLayoutControlNavigationBar(LayoutsArray);
	RacePanel = Make<UPG2PanelFighterCreatorBody>(this);
	// An origin has its own eyes. Who comes back to his own gets back those that he had.
	RacePanel->OnSkinTypeSelected.BindWeakLambda(this,
		[this]
		{
			if (GetFighter()->GetRace() == Before.Race)
				GetFighter()->Appearance.SetEyesColor(Before.EyesColor);
		});
	FacePanel = Make<UPG2PanelFighterCreatorFace>(this);
	MakeBodyPanel();
	MakeSummary();
	MakeTabs();
	MakeButtons();
}

void UPG2PanelSurgeon::MakeTabs()
{
	const auto GetCaption = [](int32 Tab)
	{ return Tab == SummaryTab ? GetText(TEXT("CAREER"), TabKeys[Tab]) : GetCreatorText(TabKeys[Tab]); };
	TabBar = UPG2ControlNavigationBar::Create(this, GetCaption(0), GetCaption(1), GetCaption(2), GetCaption(3));
	TabBar->OnTabChanged.AddWeakLambda(this,
		[this, GetCaption](FName Tab)
		{
			for (int32 Index = 0; Index < GetArrayCount(TabKeys); ++Index)
			{
				if (Tab == FName(GetCaption(Index)))
					SelectTab(Index);
			}
		});
}

void UPG2PanelSurgeon::MakeBodyPanel()
{
	BodyPanel = UTWHUDObject::Create(this);
	const auto MakeRow = [this](const TCHAR* Area, const TCHAR* TextKey, auto Apply)
	{
		UTWHUDObject* Row = UTWHUDObject::Create(BodyPanel, TEXT("area_skin_tone"));
		Row->ScaleWidthByHUDFactor();
		MakeTileFace(Row);
		UPG2ControlSlider* Slider =
			MakeSlider(Row, TEXT("area_text_slider_name"), TEXT("volume_bar"), GetCreatorText(TextKey));
		Row->SetPositionY(GetLayoutPosition(LayoutsArray, Area).Y);
		Slider->OnValueChanged.AddWeakLambda(this,
			[Apply](UPG2ControlSlider*, float X, float)
			{
				if (const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance())
					(Boxer->CustomizationComponent->*Apply)(X);
			});
		Slider->OnReleased.AddWeakLambda(this, [this](UPG2ControlSlider*) { RandomTabs[1] = false; });
		return Slider;
	};
	MassSlider = MakeRow(TEXT("area_skin_type_1"), TEXT("MASS"), &UPG2CustomizationComponent::SetMorphGroup);
	MuscleSlider =
		MakeRow(TEXT("area_skin_type_3"), TEXT("MUSCLE SCULPTURE"), &UPG2CustomizationComponent::SetBodyBlend);
}

void UPG2PanelSurgeon::MakeSummary()
{
	SummaryPanel = UTWHUDObject::Create(this);
	for (int32 Row = 0; Row < GetArrayCount(TabKeys); ++Row)
	{
		// All have the parts of the first one.
		UTWHUDObject* Frame = UTWHUDObject::Create(SummaryPanel, TEXT("area_category_1"));
		Frame->ScaleWidthByHUDFactor();
		MakeTileFace(Frame);
		const FString Caption =
			Row == SummaryTab ? GetText(TEXT("CAREER"), TabKeys[Row]) : GetCreatorText(TabKeys[Row]);
		UTWHUDTextBox::Create(Frame, TEXT("area_text_category"), Caption,
			{.Font = GetAssets()->FontHandle52,
				.Alignment = TBA_Left | TBA_Middle,
				.Color = Row == SummaryTab ? PaletteGold : FLinearColor::White,
				.AdjustPosition = EHOAP_LEFT});
		PriceTexts.Add(UTWHUDTextBox::Create(Frame, TEXT("area_text_price"), FString(),
			{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Right | TBA_Middle, .AdjustPosition = EHOAP_RIGHT}));
		Frame->SetPositionY(GetLayoutPosition(LayoutsArray, *FString::Printf(TEXT("area_category_%d"), Row + 1)).Y);
	}
	PayButton = UPG2ControlButtonRhomboidCash::Create(
		this, TEXT("area_btn_buy"), GetText(TEXT("STORE"), TEXT("BUY")), FString(), {0}, {ECurrencyType::ECT_Gems});
	const float Width = PayButton->GetSize().X;
	PayButton->SetSize(PayButton->GetSize() * FVector2D(2.08f, 1.0f));
	PayButton->SetPositionX(PayButton->GetPosition().X - 1.08f * Width);
	PayButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { Pay(); });
}

void UPG2PanelSurgeon::MakeButtons()
{
	const auto MakeButton = [this](const TCHAR* Area, const FString& Caption, auto Do)
	{
		UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, Caption);
		Button->OnReleased.AddWeakLambda(this, [this, Do](UTWHUDButton*) { (this->*Do)(); });
		Button->SetColor(PaletteSlate);
		return Button;
	};
	ExitButton =
		MakeButton(TEXT("btn_exit"), GetCreatorText(TEXT("FIGHTER_CREATOR_EXIT")), &UPG2PanelSurgeon::HandleBack);
	ExitButton->SetColor(PaletteRed);
	BackButton = MakeButton(TEXT("btn_exit"), FString(), &UPG2PanelSurgeon::HandleBack);
	MarkAsWayBack(BackButton);
	BackButton->SetActive(false);
	MakeButton(TEXT("btn_reset"), GetText(TEXT("CUSTOMIZATION"), TEXT("RESET")), &UPG2PanelSurgeon::ResetPressed);
	RandomButton = MakeButton(TEXT("btn_random"), GetCreatorText(TEXT("RANDOM")), &UPG2PanelSurgeon::Randomize);
	NextButton = UPG2ControlButtonRhomboid::Create(this, TEXT("btn_next"), GetCreatorText(TEXT("NEXT")));
	NextButton->OnReleased.AddWeakLambda(
		this, [this](UTWHUDButton*) { SelectTab((CurrentTab + 1) % GetArrayCount(TabKeys)); });
	// Whoever works on a part of the face goes back to the others, and leaves nothing to chance.
	FacePanel->OnSectionChanged.BindWeakLambda(this,
		[this]
		{
			BackButton->SetActive(FacePanel->HasOpenSection());
			ExitButton->SetActive(!FacePanel->HasOpenSection());
			RandomButton->SetActive(!FacePanel->HasOpenSection());
		});
}

void UPG2PanelSurgeon::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	Before = GetFighter()->Appearance;
	const TArray<FColor> HairColorsOfLastVisit = std::exchange(HairColorsBefore, GetHairColors());
	bPaid = bGivenUp = false;
	RandomTabs.Init(false, SummaryTab);
	Report(TEXT("[Fighter editor] Player entered to fighter editor"));
	GetPlayerProfile()->BlockSaving();
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
	{
		Scene->SetAppearancePanels(FacePanel, RacePanel, nullptr);
		Scene->SetInteractionEnabled(false, true);
	}
	FacePanel->ClearChangedFlags();
	if (Wanted)
	{
		// He may have coloured his hair elsewhere.
		for (int32 Slot = 0; Slot < HairColorsBefore.Num(); ++Slot)
		{
			if (Wanted->HairColors[Slot] == HairColorsOfLastVisit[Slot])
				Wanted->HairColors[Slot] = HairColorsBefore[Slot];
		}
		SetLooks(*Wanted);
	}
	LoadSliders();
	SelectTab(Wanted ? CurrentTab : 0);
	AskForOwnBody(FSimpleDelegate::CreateWeakLambda(this, [this] { SelectTab(CurrentTab); }),
		FSimpleDelegate::CreateUObject(this, &UPG2PanelSurgeon::HandleBack));
}

void UPG2PanelSurgeon::OnHide()
{
	if (bGivenUp && !bPaid)
		Report(TEXT("[Fighter Editor] Player left fighter editor without paying"));
	Wanted.Reset();
	if (IsChanged() && !bGivenUp)
		Wanted = GetLooks();
	// What wasn't paid for is undone.
	Reset();
	GetPlayerProfile()->UnblockSaving();
	// What the player was given or has bought in the meantime stays.
	GetPlayerProfile()->Save();
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
	{
		Scene->SetInteractionEnabled(false, false);
		Scene->ResetBoxerAndCamera();
	}
}

void UPG2PanelSurgeon::HandleBack()
{
	// A double tap would undo all that he has changed.
	if (FacePanel->CloseSection())
		return FPayingTap::NoteView();
	bGivenUp = true;
	GetNavigation()->ShowPanel(GetNavigation()->FindPanelByMenuName(TEXT("customization")));
}

void UPG2PanelSurgeon::SelectTab(int32 Tab)
{
	const bool bArrives = std::exchange(CurrentTab, Tab) != Tab;
	FacePanel->CloseSection();
	TabBar->Select(*(Tab == SummaryTab ? GetText(TEXT("CAREER"), TabKeys[Tab]) : GetCreatorText(TabKeys[Tab])));
	RacePanel->SetActive(Tab == 0);
	BodyPanel->SetActive(Tab == 1);
	FacePanel->SetActive(Tab == 2);
	SummaryPanel->SetActive(Tab == SummaryTab);
	PayButton->SetActive(Tab == SummaryTab && IsChanged());
	NextButton->SetActive(!PayButton->bActive);
	RandomButton->SetActive(Tab != SummaryTab);
	APG2SceneManager* Scene = APG2SceneManager::Get();
	if (Tab == 0)
		RacePanel->OnSectionShown();
	else if (Tab == 2)
		FacePanel->OnSectionShown();
	else if (Scene)
		Scene->ShowBoxer(ECameraTarget::ECT_Body);
	if (Tab != SummaryTab)
		return;
	ShowBill();
	if (bArrives)
		ReportChanges();
}

void UPG2PanelSurgeon::LoadSliders()
{
	const FFighterMorphs Morphs = GetFighter()->GetPlayerMorphs();
	MassSlider->SetValueX(Morphs.Morph_CHEST);
	MuscleSlider->SetValueX(Morphs.Morph_BELLY);
	RacePanel->LoadFromFighter();
	FacePanel->LoadFromFighter();
}

void UPG2PanelSurgeon::Randomize()
{
	if (RandomTabs.IsValidIndex(CurrentTab))
		RandomTabs[CurrentTab] = true;
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	if (CurrentTab == 0)
		RacePanel->Randomize();
	else if (CurrentTab == 1 && Boxer)
	{
		Boxer->CustomizationComponent->SetMorphGroup(FMath::FRand());
		Boxer->CustomizationComponent->SetBodyBlend(FMath::FRand());
		LoadSliders();
	}
	else if (APG2SceneManager* Scene = CurrentTab == 2 ? APG2SceneManager::Get() : nullptr)
	{
		Scene->RandomizeAppearance(1);
		FacePanel->ClearChangedFlags();
	}
}

void UPG2PanelSurgeon::ResetPressed()
{
	Report(TEXT("[Fighter Editor] Player chose reset option"));
	RandomTabs.Init(false, SummaryTab);
	Reset();
}

UPG2PanelSurgeon::FLooks UPG2PanelSurgeon::GetLooks() const
{
	return {GetFighter()->Appearance, GetHairColors()};
}

void UPG2PanelSurgeon::SetLooks(const FLooks& Looks)
{
	UPG2FighterProfile* Fighter = GetFighter();
	// What he wears is his own affair: he may have bought something meanwhile, also a haircut with a colour of its own.
	const FFighterAppearance Worn = std::exchange(Fighter->Appearance, Looks.Appearance);
	std::copy(std::begin(Worn.EquippedItems), std::end(Worn.EquippedItems), Fighter->Appearance.EquippedItems);
	Fighter->Appearance.EquippedSpecialItem = Worn.EquippedSpecialItem;
	for (int32 Slot = 0; Slot < Looks.HairColors.Num(); ++Slot)
	{
		if (Worn.EquippedItems[Slot] == Looks.Appearance.EquippedItems[Slot])
			Fighter->SetItemPrimaryColor(
				static_cast<ECustomizableAppearanceType>(Slot), Worn.EquippedItems[Slot], Looks.HairColors[Slot]);
	}
	DressBoxer(true);
}

void UPG2PanelSurgeon::Reset()
{
	SetLooks({Before, HairColorsBefore});
	LoadSliders();
	if (CurrentTab == SummaryTab)
		SelectTab(CurrentTab);
}

// --- The bill

bool UPG2PanelSurgeon::IsChanged() const
{
	const FFighterAppearance& Now = GetFighter()->Appearance;
	return Now.Race != Before.Race || Now.SkinTone != Before.SkinTone || Now.EyesColor != Before.EyesColor
		|| !std::equal(std::begin(Now.Morphs), std::end(Now.Morphs), std::begin(Before.Morphs))
		|| GetHairColors() != HairColorsBefore;
}

FSurgeonBill UPG2PanelSurgeon::GetBill() const
{
	const UPG2FighterCreatorStatsManager* Prices = GetGameInstance()->GetFighterCreatorStatsManager();
	if (!Prices)
		return {};
	const TArray<FColor> HairColors = GetHairColors();
	int32 Changed = 0;
	for (int32 Slot = 0; Slot < HairColors.Num(); ++Slot)
		Changed += HairColors[Slot] != HairColorsBefore[Slot];
	return FSurgeonBill::Make(Before, GetFighter()->Appearance, *Prices, Changed);
}

TArray<FColor> UPG2PanelSurgeon::GetHairColors() const
{
	TArray<FColor> Colors;
	for (int32 Slot = 0; Slot <= static_cast<int32>(ECustomizableAppearanceType::ECAT_Moustache); ++Slot)
	{
		const ECustomizableAppearanceType Category = static_cast<ECustomizableAppearanceType>(Slot);
		Colors.Add(GetFighter()->GetItemColors(Category, GetFighter()->GetEquippedItemUID(Category)).Primary);
	}
	return Colors;
}

void UPG2PanelSurgeon::ShowBill()
{
	// BUY stands where NEXT was.
	FPayingTap::Note();
	const FSurgeonBill Bill = GetBill();
	const int32 Prices[] = {Bill.Race, Bill.Body, Bill.Face, Bill.GetTotal()};
	for (int32 Row = 0; Row < PriceTexts.Num(); ++Row)
		PriceTexts[Row]->SetText(FString::Printf(TEXT("%d <diamond_store>"), Prices[Row]));
	PayButton->SetPriceList({Bill.GetTotal()}, {ECurrencyType::ECT_Gems});
}

void UPG2PanelSurgeon::ReportChanges() const
{
	static const TCHAR* const Races[] = {TEXT("Caucasian"), TEXT("Asian"), TEXT("Afroamerican"), TEXT("Latino")};
	const int32 Race = static_cast<int32>(GetFighter()->Appearance.Race) - static_cast<int32>(EFighterRace::EFR_White);
	const auto GetDecision = [this](int32 Tab, bool bChangedSince = false)
	{ return FString(RandomTabs[Tab] && !bChangedSince ? TEXT("Random") : TEXT("Modified by player")); };
	Report(TEXT("[Fighter Editor] Player customized body"), {{TEXT("Decision"), GetDecision(1)}});
	Report(TEXT("[Fighter Editor] Player chose race"),
		{{TEXT("Decision"), GetDecision(0, RacePanel->IsChanged())},
			{TEXT("Race"), Races[FMath::Clamp(Race, 0, GetArrayCount(Races) - 1)]}});
	Report(TEXT("[Fighter Editor] Player customized face"),
		{{TEXT("Decision"), GetDecision(2, FacePanel->IsChanged())},
			{TEXT("Face Elements"), FacePanel->ChangedSectionsText()}});
	Report(TEXT("[Fighter Editor] Player entered into summary of purchase"));
}

void UPG2PanelSurgeon::Report(const TCHAR* Event, const TMap<FString, FString>& Attributes) const
{
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(Event, Attributes);
}

void UPG2PanelSurgeon::Pay()
{
	const FSurgeonBill Bill = GetBill();
	UPG2PlayerProfileManager& Purse = *GetHUD()->GetPlayerProfileManager();
	// Who can't pay for all of it pays nothing, and is told what he lacks for the whole.
	const bool bEnough = Purse.GetCurrencyAmount(ECurrencyType::ECT_Gems) >= Bill.GetTotal();
	const TArray<int32> Prices =
		bEnough ? TArray<int32>{Bill.Race, Bill.Body, Bill.Face} : TArray<int32>{Bill.GetTotal()};
	for (const int32 Price : Prices)
	{
		if (Price > 0 && !Purse.SpendCurrencyWithEvent(Price, ECurrencyType::ECT_Gems, TEXT("Surgeon")))
			return;
	}
	bPaid = true;
	Report(TEXT("[Fighter editor] Player bought for customization"));
	GetGameInstance()->GetControllerAnalyticsHelper()->AddAppearanceChange();
	Before = GetFighter()->Appearance;
	HairColorsBefore = GetHairColors();
	GetPlayerProfile()->UnblockSaving();
	GetGameInstance()->PrintMessage(TEXT("SAVING PROFILE"));
	GetPlayerProfile()->Save();
	HandleBack();
}
