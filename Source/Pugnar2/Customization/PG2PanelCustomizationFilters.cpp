#include "Customization/PG2PanelCustomizationFilters.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonToggle.h"
#include "Customization/PG2CustomizationFilteringManager.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/GameText.h"

namespace
{
const TCHAR* const FilterTexts[UPG2CustomizationFilteringManager::FilterCount] = {TEXT("NORMAL"), TEXT("RARE"),
	TEXT("UNIQUE"), TEXT("PREMIUM"), TEXT("STRENGTH"), TEXT("STAMINA"), TEXT("SPEED"), TEXT("HEALTH")};

}

void UPG2PanelCustomizationFilters::Build()
{
	constexpr int32 RowCount = 4;
	GetAssets()->FillLayoutCustomizationFilters(LayoutsArray);
	// Nothing behind it can be pressed.
	UTWHUDObject* Frame = UTWHUDObject::Create(this, TEXT("area_bg"));
	Frame->ScaleWidthByHUDFactor();
	Frame->bTouchable = true;
	MakeTileFace(Frame);
	UTWHUDTextBox::Create(this, TEXT("area_text_clothes"), GetText(TEXT("CUSTOMIZATION"), TEXT("CLOTHES")),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered, .Color = PaletteGold});
	UTWHUDTextBox::Create(this, TEXT("area_text_statistics"), GetText(TEXT("CUSTOMIZATION"), TEXT("STATISTICS")),
		{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Centered, .Color = PaletteGold});

	const float Step = 186.0f * Owner->UIScale;
	for (int32 Index = 0; Index < UPG2CustomizationFilteringManager::FilterCount; ++Index)
	{
		const bool bStat = Index >= RowCount;
		const float Down = Step * static_cast<float>(Index % RowCount);
		UPG2ControlButtonToggle* Toggle =
			UPG2ControlButtonToggle::Create(this, bStat ? TEXT("area_switchbtn_2") : TEXT("area_switchbtn_1"),
				GetText(TEXT("OPTIONS"), TEXT("OFF")), GetText(TEXT("OPTIONS"), TEXT("ON")));
		Toggle->SetPositionY(Toggle->GetPosition().Y + Down);
		Toggle->OnSwitched.AddWeakLambda(this, [this](UPG2ControlButtonToggle*) { UpdateResetButton(); });
		Toggles.Add(Toggle);
		UTWHUDTextBox* Text = UTWHUDTextBox::Create(this, TEXT("area_name_category"),
			GetText(bStat ? TEXT("CAREER") : TEXT("CUSTOMIZATION"), FilterTexts[Index]),
			{.Font = GetAssets()->FontHandle52, .Alignment = TBA_Left | TBA_Middle});
		Text->AlignTo(Toggle, {1.15f, 0.5f}, {0.0f, 0.5f});
	}

	const auto MakeButton = [this](
								const TCHAR* Area, const FString& Caption, void (UPG2PanelCustomizationFilters::*Do)())
	{
		UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(this, Area, Caption);
		Button->OnReleased.AddWeakLambda(this, [this, Do](UTWHUDButton*) { (this->*Do)(); });
		return Button;
	};
	MakeButton(TEXT("area_btn_apply"), GetCreatorText(TEXT("FCACCEPT")), &UPG2PanelCustomizationFilters::ApplyStates);
	ResetButton = MakeButton(TEXT("area_btn_reset"), GetText(TEXT("CUSTOMIZATION"), TEXT("RESET")),
		&UPG2PanelCustomizationFilters::ResetStates);
	ResetButton->SetColor(PaletteSlate);
}

void UPG2PanelCustomizationFilters::OnShow()
{
	for (int32 Index = 0; Index < Toggles.Num(); ++Index)
		Toggles[Index]->SetState(FilteringManager->IsEnabled(Index) ? 1 : 0);
	UpdateResetButton();
}

void UPG2PanelCustomizationFilters::ApplyStates()
{
	for (int32 Index = 0; Index < Toggles.Num(); ++Index)
		FilteringManager->SetEnabled(Index, Toggles[Index]->GetState() == 1);
	OnApplied.ExecuteIfBound();
}

void UPG2PanelCustomizationFilters::UpdateResetButton()
{
	bool bUsual = true;
	for (int32 Index = 0; Index < Toggles.Num(); ++Index)
		bUsual &= (Toggles[Index]->GetState() == 1) == UPG2CustomizationFilteringManager::UsualStates[Index];
	ResetButton->SetActive(!bUsual);
}

void UPG2PanelCustomizationFilters::ResetStates()
{
	for (int32 Index = 0; Index < Toggles.Num(); ++Index)
		Toggles[Index]->SetState(UPG2CustomizationFilteringManager::UsualStates[Index] ? 1 : 0);
	UpdateResetButton();
}
