#include "Popups/PG2PopupUpgraded.h"

#include "Controls/PG2Border.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

void UPG2PopupUpgraded::Init(UTWHUDObject* NewParent)
{
	constexpr FLinearColor FrameColor(0.012f, 0.017f, 0.035f), HeaderColor(0.032f, 0.061f, 0.135f);
	Super::Init(NewParent);
	const UPG2HUDAssets* Assets = UPG2HUDAssets::Get();
	Assets->AppendLayoutPopupUpgraded(LayoutsArray);
	KeepTogether();
	SetSize(Owner->GetScreenSize());
	Background = UPG2ControlRectangle::Create(this, TEXT("area_popup_bg"), FrameColor);
	Content = UTWHUDObject::Create(Background);
	Content->bTouchable = true;
	for (const float Scale : {3.0f, 1.0f, 0.2f})
	{
		UPG2Border* Border = Borders.Add_GetRef(UPG2Border::Create(Background));
		Border->SetScale(Scale);
		Border->StartMarkTween();
	}
	Header = UPG2ControlRectangle::Create(this, TEXT("area_header"), HeaderColor);
	HeaderText = UTWHUDTextBox::Create(this, TEXT("area_header"), FString(),
		{.Font = Assets->FontHandle72, .Alignment = TBA_Centered, .Color = PaletteGold});
	CloseButton = UTWHUDButton::Create(this, TEXT("area_x"));
	const float Margin = CloseButton->GetSize().X * 0.25f;
	CloseButton->SetTouchMargins(Margin, Margin, Margin, Margin);
	UTWHUDImage::Create(CloseButton, TEXT("area_x"), Assets->GetImageId(TEXT("IT_icon_x")));
	CloseButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnCloseRequested(); });
	LayoutAreas(Background->GetSize());
}

void UPG2PopupUpgraded::LayoutAreas(const FVector2D& NewSize)
{
	Background->SetSize(NewSize);
	Content->SetSize(NewSize);
	for (UPG2Border* Border : Borders)
		Border->SetSize(NewSize);
	Header->SetSize({NewSize.X, Header->GetSize().Y});
	HeaderText->SetSize({NewSize.X, HeaderText->GetSize().Y});
}

void UPG2PopupUpgraded::SetHeaderText(const FString& Text)
{
	HeaderText->SetText(Text);
}

void UPG2PopupUpgraded::SetCloseButtonActive(bool bNewActive)
{
	CloseButton->SetActive(bNewActive);
}
