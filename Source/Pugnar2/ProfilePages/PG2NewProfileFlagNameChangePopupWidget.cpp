#include "ProfilePages/PG2NewProfileFlagNameChangePopupWidget.h"

#include "Profile/PG2CurrencyInfo.h"
#include "ProfilePages/PG2ControllerNewProfileWidgets.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileFlagButtonWidget.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/CurrencyLook.h"
#include "Shared/FindRow.h"
#include "Shared/PG2Countries.h"
#include "Shared/PG2Utils.h"
#include "Shared/PriceText.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/ScrollBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

/** The order of their flags here; whoever makes his first boxer finds another. */
static constexpr const TCHAR* CountryCodes[] = {TEXT("US"), TEXT("GB"), TEXT("UA"), TEXT("FR"), TEXT("JP"), TEXT("AU"),
	TEXT("TR"), TEXT("IT"), TEXT("DE"), TEXT("CA"), TEXT("PL"), TEXT("KR"), TEXT("BR"), TEXT("MX"), TEXT("CH"),
	TEXT("TH"), TEXT("ID"), TEXT("ES"), TEXT("MY"), TEXT("DK"), TEXT("NZ"), TEXT("NO"), TEXT("SE"), TEXT("BE"),
	TEXT("SG"), TEXT("ZA"), TEXT("AZ"), TEXT("IN"), TEXT("PH"), TEXT("KZ"), TEXT("CL"), TEXT("AT"), TEXT("NL"),
	TEXT("IL"), TEXT("AE"), TEXT("IE"), TEXT("TW"), TEXT("HK"), TEXT("AR"), TEXT("PT"), TEXT("KW"), TEXT("SA"),
	TEXT("NG"), TEXT("GR"), TEXT("CO"), TEXT("RO"), TEXT("CN"), TEXT("RU")};

void UPG2NewProfileFlagNameChangePopupWidget::Open(APG2HUD& HUD)
{
	const UPG2ControllerNewProfileWidgets& Widgets =
		*HUD.GetGameInstance<UPG2GameInstance>()->GetControllerNewProfileWidgets();
	if (auto* Popup = Cast<UPG2NewProfileFlagNameChangePopupWidget>(
			OpenPopup(HUD, Widgets.NewProfileFlagAndNameEditPopupWidgetClass)))
		Popup->Setup();
}

void UPG2NewProfileFlagNameChangePopupWidget::Setup()
{
	const TCHAR* const Table = TEXT("PROFILE");
	SetText(TitleTextRef, GetText(Table, TEXT("EDIT_NICK_AND_NATIONALITY")));
	SetText(PlayerNameTitleTextRef, GetText(Table, TEXT("ENTER_NICK")));
	SetText(NationalitySelectTextBoxRef, GetText(Table, TEXT("SELECT_NATIONALITY")));
	ReadPrice();
	if (PlayerNameInputTextRef)
	{
		PlayerNameInputTextRef->OnTextChanged.AddUniqueDynamic(
			this, &UPG2NewProfileFlagNameChangePopupWidget::PlayerNameTextChanged);
		PlayerNameInputTextRef->OnTextCommitted.AddUniqueDynamic(
			this, &UPG2NewProfileFlagNameChangePopupWidget::PlayerNameTextCommitted);
	}
	if (OKButtonRef)
	{
		OKButtonRef->Initialize();
		OKButtonRef->SetButtonText(GetText(TEXT("CUSTOMIZATION"), TEXT("CHANGE")));
		OnClick(OKButtonRef, &UPG2NewProfileFlagNameChangePopupWidget::OKButtonReleased);
	}
	FillFlags();
	ShowFighter();
}

void UPG2NewProfileFlagNameChangePopupWidget::ShowFighter()
{
	const UPG2FighterProfile& Fighter = *GetPG2GameInstance()->GetPlayerProfile()->GetCurrentFighter();
	CurrentName = EnteredName = GetShownName(Fighter);
	CurrentCountry = Fighter.GetNationality();
	SetText(ProfanityInfoTextRef, FString());
	if (PlayerNameInputTextRef)
		PlayerNameInputTextRef->SetText(FText::FromString(EnteredName));
	SelectFlag(CurrentCountry);
}

void UPG2NewProfileFlagNameChangePopupWidget::ReadPrice()
{
	const FPriceText Price(GetPG2GameInstance()->GetControllerOnlineSettings()->GetString(
		TEXT("NameAndFlagCostChange"), TEXT("NewProfileAvatars"), TEXT("20 HC")));
	Cost = Price.Amount;
	Currency = Price.GetCurrency();
	SetText(PriceTextBoxRef, FString::FromInt(Cost));
	if (PriceTypeIconRef)
		PriceTypeIconRef->ShowAtlasItem(FCurrencyLook::Find(Currency).Icon);
}

void UPG2NewProfileFlagNameChangePopupWidget::FillFlags()
{
	constexpr int32 PerRow = 8;
	UClass* const ButtonClass = GetPG2GameInstance()->GetControllerNewProfileWidgets()->NewProfileFlagButtonWidgetClass;
	UHorizontalBox* Row = nullptr;
	for (const FString Code : CountryCodes)
	{
		auto* Flag = ScrollBoxRef ? CreateWidget<UPG2NewProfileFlagButtonWidget>(this, ButtonClass) : nullptr;
		if (!Flag)
			return;
		if (ScrollBoxFlagElements.Num() % PerRow == 0)
		{
			Row = NewObject<UHorizontalBox>(this);
			ScrollBoxRef->AddChild(Row);
		}
		Row->AddChildToHorizontalBox(Flag);
		Flag->Initialize();
		Flag->Setup(*FindRow(PG2Countries, &FPG2Country::Code, Code));
		Flag->OnChosen.BindWeakLambda(this, [this](const FPG2Country& Chosen) { SelectFlag(Chosen.Code); });
		ScrollBoxFlagElements.Add(Flag);
	}
}

void UPG2NewProfileFlagNameChangePopupWidget::SelectFlag(const FString& CountryCode)
{
	SelectedCountry = CountryCode;
	for (UPG2NewProfileFlagButtonWidget* Flag : ScrollBoxFlagElements)
	{
		if (Flag->SetSelected(CountryCode))
			ScrollBoxRef->ScrollWidgetIntoView(Flag, false);
	}
	RefreshButton();
}

FString UPG2NewProfileFlagNameChangePopupWidget::FindProblem(const FString& Name) const
{
	constexpr int32 Shortest = 3, Longest = 10;
	if (Name.Len() < Shortest || Name.Len() > Longest)
		return GetText(TEXT("POPUPS"), TEXT("YOURNAMESHOULD"));
	return PG2Utils::IsProfane(Name, this) ? GetText(TEXT("PROFILE"), TEXT("INAPPROPRIATE_NICK")) : FString();
}

void UPG2NewProfileFlagNameChangePopupWidget::PlayerNameTextChanged(const FText& Text)
{
	// Whoever has cleared the box writes on, or keeps his name.
	if (Text.IsEmpty())
		return;
	EnteredName = Text.ToString();
	SetText(ProfanityInfoTextRef, HasNewName() ? FindProblem(EnteredName) : FString());
	RefreshButton();
}

void UPG2NewProfileFlagNameChangePopupWidget::PlayerNameTextCommitted(const FText& Text, ETextCommit::Type)
{
	if (Text.IsEmpty())
		PlayerNameTextChanged(FText::FromString(CurrentName));
	PlayerNameInputTextRef->SetText(FText::FromString(EnteredName));
}

bool UPG2NewProfileFlagNameChangePopupWidget::CanConfirm() const
{
	return HasNewName() ? FindProblem(EnteredName).IsEmpty() : SelectedCountry != CurrentCountry;
}

void UPG2NewProfileFlagNameChangePopupWidget::RefreshButton()
{
	if (OKButtonRef)
		OKButtonRef->ButtonRef->SetIsEnabled(CanConfirm());
}

void UPG2NewProfileFlagNameChangePopupWidget::OKButtonReleased()
{
	if (Cost < 1 || !CanConfirm()
		|| !GetHUD()->GetPlayerProfileManager()->SpendCurrencyWithEvent(
			Cost, Currency, TEXT("Change Name and Nationality")))
		return;
	UPG2ControllerProfileInfo& Controller = *GetPG2GameInstance()->GetControllerProfileInfo();
	ReportChange(Controller);
	if (SelectedCountry != CurrentCountry)
		Controller.SetNationality(SelectedCountry);
	if (HasNewName())
		Controller.SetName(EnteredName);
	Dismiss();
}

void UPG2NewProfileFlagNameChangePopupWidget::ReportChange(const UPG2ControllerProfileInfo& Controller) const
{
	const bool bNewFlag = SelectedCountry != CurrentCountry;
	FPG2EventParameters Parameters;
	Parameters.Integers.Add(TEXT("cost"), Cost);
	Parameters.Texts.Add(TEXT("currency"), FPG2CurrencyInfo::Find(Currency)->Name);
	if (const FPG2Country* Country = bNewFlag ? FindRow(PG2Countries, &FPG2Country::Code, SelectedCountry) : nullptr)
		Parameters.Texts.Add(TEXT("flag"), Country->FlagItem);
	const TCHAR* const Action = !HasNewName() ? TEXT("flag_change")
		: bNewFlag							  ? TEXT("name_and_flag_change")
											  : TEXT("name_change");
	Controller.ReportAction(Action, Parameters);
}
