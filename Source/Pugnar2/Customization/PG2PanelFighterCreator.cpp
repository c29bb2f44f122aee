#include "Customization/PG2PanelFighterCreator.h"

#include "Appearance/PG2ControllerFighterCreator.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Customization/PG2PanelFighterCreatorBody.h"
#include "Customization/PG2PanelFighterCreatorCustomization.h"
#include "Customization/PG2PanelFighterCreatorFace.h"
#include "Customization/PG2PanelFighterCreatorNavigation.h"
#include "Customization/PG2PanelFighterCreatorPersonals.h"
#include "Customization/PG2PanelFighterCreatorSpecializationCategories.h"
#include "Customization/PG2PopupChangeName.h"
#include "Customization/PG2PopupFighterCreatorReward.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PayingTap.h"
#include "Training/PG2ControllerMenuTutorial.h"

void UPG2PanelFighterCreator::Build()
{
	BodyPanel = Make<UPG2PanelFighterCreatorBody>(this);
	FacePanel = Make<UPG2PanelFighterCreatorFace>(this);
	CustomizationPanel = Make<UPG2PanelFighterCreatorCustomization>(this);
	PersonalsPanel = Make<UPG2PanelFighterCreatorPersonals>(this);
	SpecializationPanel = Make<UPG2PanelFighterCreatorSpecializationCategories>(this);
	NavigationPanel = Make<UPG2PanelFighterCreatorNavigation>(this);
	NavigationPanel->SetActive(true);

	NavigationPanel->OnNextPressed.BindUObject(this, &UPG2PanelFighterCreator::OnNextPressed);
	NavigationPanel->OnBackPressed.BindUObject(this, &UPG2PanelFighterCreator::OnBackPressed);
	NavigationPanel->OnFinishPressed.BindUObject(this, &UPG2PanelFighterCreator::HandleFinish);
	NavigationPanel->OnRandomPressed.BindUObject(this, &UPG2PanelFighterCreator::RandomizeSection);
	NavigationPanel->OnTabPressed.BindUObject(this, &UPG2PanelFighterCreator::ShowSectionGroup);
	NavigationPanel->OnChangeColourPressed.BindWeakLambda(
		this, [this] { CustomizationPanel->SetColorPickerShown(true); });
	NavigationPanel->OnAcceptPressed.BindWeakLambda(this, [this] { CustomizationPanel->SetColorPickerShown(false); });
	CustomizationPanel->OnChanged.BindWeakLambda(this,
		[this]
		{
			NavigationPanel->ShowColourButtons(
				CustomizationPanel->CanChangeColor(), CustomizationPanel->IsColorPickerShown());
		});
	PersonalsPanel->OnChangeName.BindWeakLambda(this, [this] { ShowNamePopup(); });
	// It would change the whole face, not the part that the player is working on.
	FacePanel->OnSectionChanged.BindWeakLambda(this,
		[this] { NavigationPanel->RandomButton->SetActive(!FacePanel->bVisible || !FacePanel->HasOpenSection()); });
	ReadSectionPlan();
}

void UPG2PanelFighterCreator::ReadSectionPlan()
{
	const UPG2ControllerFighterCreator* Creator = GetGameInstance()->GetControllerFighterCreator();
	const FFighterCreatorConfig Config = Creator ? Creator->GetConfig() : FFighterCreatorConfig();
	TArray<FString> Groups, Names;
	Config.SectionTypes.ParseIntoArray(Groups, TEXT(";"));
	Config.SectionNames.ParseIntoArray(Names, TEXT(";"));
	for (int32 Group = 0; Group < Groups.Num(); ++Group)
	{
		TArray<FString> Entries;
		Groups[Group].ParseIntoArray(Entries, TEXT(","));
		for (const FString& Entry : Entries)
		{
			if (UPG2FighterCreatorPage* Page = FindPage(Entry))
			{
				SectionPages.Add(Page);
				SectionGroups.Add(Group);
			}
		}
	}
	if (SectionPages.IsEmpty())
	{
		SectionPages = {PersonalsPanel};
		SectionGroups = {0};
	}
	NavigationPanel->SetSectionTabs(Names);
}

UPG2FighterCreatorPage* UPG2PanelFighterCreator::FindPage(const FString& Entry) const
{
	struct FPageWord
	{
		const TCHAR* Word;
		UPG2FighterCreatorPage* Page;
	};
	const FPageWord Words[] = {{TEXT("Face"), FacePanel}, {TEXT("Personals"), PersonalsPanel},
		{TEXT("Specialization"), SpecializationPanel}, {TEXT("Customization"), CustomizationPanel},
		{TEXT("Race"), BodyPanel}};
	for (const FPageWord& Row : Words)
	{
		if (Entry.Contains(Row.Word))
			return Row.Page;
	}
	return nullptr;
}

// --- The walk

void UPG2PanelFighterCreator::SetEarlierItemsAside()
{
	using enum ECustomizableAppearanceType;
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter || GetPlayerProfile()->IsCreated())
		return;
	// A bought boxer would hide his own, and clothes would take the place of the first ones, which everybody gets.
	const FFighterAppearance Usual;
	for (const ECustomizableAppearanceType Category : {ECAT_Body, ECAT_Gloves, ECAT_Pants, ECAT_Boots})
	{
		const FString Worn = Fighter->GetEquippedItemUID(Category);
		if (!Fighter->HasItem(Category, Worn))
			continue;
		EarlierItems.Add(Category, Worn);
		Fighter->SetEquippedItem(Category, Usual.GetItem(Category));
	}
	if (!EarlierItems.IsEmpty())
		DressBoxer(true);
}

void UPG2PanelFighterCreator::ShowSection(int32 Index)
{
	if (!SectionPages.IsValidIndex(Index))
		return;
	UPG2FighterCreatorPage* Before = SectionPages[CurrentIndex];
	if (Before->bVisible)
		Before->OnSectionHidden();
	Before->SetActive(false);
	CurrentIndex = Index;
	SectionPages[Index]->SetActive(true);
	SectionPages[Index]->OnSectionShown();
	NavigationPanel->SelectTab(SectionGroups[Index]);
	NavigationPanel->ShowFinish(Index == SectionPages.Num() - 1);
	// Nobody comes from anywhere by chance.
	NavigationPanel->RandomButton->SetActive(SectionPages[Index] != PersonalsPanel);
}

void UPG2PanelFighterCreator::OnNextPressed()
{
	ReportSection(SectionPages[CurrentIndex]);
	ShowSection(CurrentIndex + 1);
	// A double tap leaves no step out.
	FPayingTap::NoteView();
}

void UPG2PanelFighterCreator::ShowSectionGroup(int32 Group)
{
	ShowSection(FMath::Max(SectionGroups.Find(Group), 0));
}

void UPG2PanelFighterCreator::OnBackPressed()
{
	// First out of what the step has opened.
	const UPG2FighterCreatorPage* Current = SectionPages[CurrentIndex];
	if ((Current == FacePanel && FacePanel->CloseSection())
		|| (Current == CustomizationPanel && CustomizationPanel->CloseCategory()))
		return;
	if (CurrentIndex > 0)
		return ShowSection(CurrentIndex - 1);
	BodyPanel->ResetSkinType();
	APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	if (std::exchange(bRandom, false) && Boxer)
		Boxer->ResetAppearence();
	OnLeft.ExecuteIfBound();
}

void UPG2PanelFighterCreator::RandomizeSection()
{
	APG2SceneManager* Scene = APG2SceneManager::Get();
	const UPG2FighterCreatorPage* Current = SectionPages[CurrentIndex];
	if (Current == BodyPanel)
		BodyPanel->Randomize();
	else if (Current == FacePanel && Scene)
		Scene->RandomizeAppearance(1);
	else if (Current == CustomizationPanel)
		CustomizationPanel->Randomize();
	else if (Current == SpecializationPanel)
		SpecializationPanel->Randomize();
}

void UPG2PanelFighterCreator::RandomizeEverything()
{
	bRandom = true;
	BodyPanel->Randomize();
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->RandomizeAppearance(1);
	CustomizationPanel->Randomize();
	SpecializationPanel->Randomize();
	PersonalsPanel->Randomize();
}

// --- Name and end

void UPG2PanelFighterCreator::ShowNamePopup(bool bFinishes)
{
	UPG2PopupChangeName* Popup = UPG2PopupChangeName::Create(
		GetHUD()->GetPopupController(), bNameAccepted ? GetFighter()->GetName() : FString());
	Popup->OnNameChanged.AddWeakLambda(this,
		[this](const FString& Name)
		{
			GetFighter()->SetName(Name);
			PersonalsPanel->RefreshName();
		});
	Popup->OnAccepted.BindWeakLambda(this, [this, bFinishes] { OnNamePopupAccepted(bFinishes); });
	GetHUD()->GetPopupController()->PresentPopup(Popup);
}

void UPG2PanelFighterCreator::OnNamePopupAccepted(bool bFinishes)
{
	bNameAccepted = true;
	if (bFinishes)
		ShowRewardPopup();
}

void UPG2PanelFighterCreator::HandleFinish()
{
	const UPG2ControllerFighterCreator* Creator = GetGameInstance()->GetControllerFighterCreator();
	if (bNameAccepted || (Creator && Creator->GetConfig().NamePopupAtStart))
		ShowRewardPopup();
	else
		ShowNamePopup(true);
	ReportEnd();
}

void UPG2PanelFighterCreator::ShowRewardPopup()
{
	CustomizationPanel->GrantChosenItems();
	for (const auto& [Category, ItemUID] : std::exchange(EarlierItems, {}))
	{
		// Whoever has signed in meanwhile may have other things.
		if (GetFighter()->HasItem(Category, ItemUID))
			GetFighter()->SetEquippedItem(Category, ItemUID);
	}
	GrantSkills();
	UPG2PopupFighterCreatorReward* Popup = UPG2PopupFighterCreatorReward::Create(GetHUD()->GetPopupController());
	Popup->OnThanks.BindUObject(this, &UPG2PanelFighterCreator::OnRewardPopupClosed);
	GetHUD()->GetPopupController()->PresentPopup(Popup);
	PersonalsPanel->GrantStartingResources();
	// From now on he is the player's boxer, even if the game ends before the thanks.
	++GetPlayerProfile()->GetMenuMarks().FighterCreatorVisits;
	GetPlayerProfile()->Save(true);
}

void UPG2PanelFighterCreator::GrantSkills()
{
	const UPG2FighterCreatorStatsManager* Creator = GetGameInstance()->GetFighterCreatorStatsManager();
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Creator || !Fighter)
		return;
	if (Fighter->GetSpecialization() == EFighterSpecialization::EFS_None)
		SpecializationPanel->SelectClass(1, true);
	const FString Move =
		Creator->GetSpecialMove(UPG2FighterCreatorStatsManager::GetStatsType(Fighter->GetSpecialization()));
	Fighter->AddSpecialMove(Move);
	Fighter->EquipSpecialMove(Move);
	Creator->GrantPerk(*Fighter);
}

void UPG2PanelFighterCreator::ReportSection(const UPG2FighterCreatorPage* Page) const
{
	const UPG2GameEventsList& Events = *GetGameInstance()->GetControllerGameEvents()->GetEventsList();
	const UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter)
		return;
	const FString Face = FacePanel->ChangedSectionsText(), Items = CustomizationPanel->SelectedItemsText();
	if (Page == BodyPanel)
		Events.SendCreatorRace(BodyPanel->IsChanged(), BodyPanel->GetSelectedSkinType());
	else if (Page == SpecializationPanel)
		Events.SendCreatorClass(static_cast<EFighterSpecialization>(SpecializationPanel->GetSelectedClass()));
	else if (Page == FacePanel)
		Events.SendCreatorFace(FacePanel->IsChanged(), false, Face);
	else if (Page == CustomizationPanel)
		Events.SendCreatorItems(!Items.IsEmpty(), Items);
}

void UPG2PanelFighterCreator::ReportEnd()
{
	if (!bEndReported && GetFighter())
		GetGameInstance()->GetControllerGameEvents()->GetEventsList()->SendCountry(GetFighter()->GetNationality());
	bEndReported = true;
	GetGameInstance()->GetControllerAnalytics()->LogEvent(
		TEXT("fighterCreator_end"), {.Texts = {{TEXT("decision"), bRandom ? TEXT("random") : TEXT("custom")}}});
}

void UPG2PanelFighterCreator::OnRewardPopupClosed()
{
	GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(TEXT("[Tutorial menu] After Fighter Creator"));
	if (SectionPages[CurrentIndex]->bVisible)
		SectionPages[CurrentIndex]->OnSectionHidden();
	// It all begins with the first fight.
	UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer();
	UPG2PanelMenuCarrierFight* FightPanel = GetNavigation()->FindPanel<UPG2PanelMenuCarrierFight>();
	if (!Career || !FightPanel || !GetGameInstance()->GetFightController())
		return GetNavigation()->ShowPanel(GetNavigation()->FindPanelByMenuName(TEXT("mainHub")));
	const UPG2ControllerMenuTutorial* Lessons = GetGameInstance()->GetMenuTutorialController();
	if (Lessons && !Lessons->FirstStageBeforeMap)
		return GetNavigation()->OpenPanel(TEXT("careerMap"));
	Career->GetNewCareerManager()->OpenStage(0, 0, 0);
	// Otherwise he may look at the other boxer first, and begin when he likes.
	if (!Lessons || Lessons->FirstBoxersPresentationFightForced)
		FightPanel->StartFight();
}
