#include "Debug/PG2LayoutViewer.h"

#include "Debug/PG2LayoutFrame.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"

#define LAYOUT_NAME(Name) TEXT(#Name),
static const TCHAR* const LayoutNames[] = {HUD_LAYOUTS(LAYOUT_NAME)};
static constexpr int32 LayoutCount = std::size(LayoutNames);

void APG2LayoutViewer::InitHUD()
{
	Super::InitHUD();
	const UPG2GameInstance* GameInstance = GetGameInstance<UPG2GameInstance>();
	const bool bLowEnd = GameInstance && GameInstance->GetIsLowEnd512();
	TextureScale = bLowEnd ? 0.5f : 1.0f;
	Images = Assets = UPG2HUDAssets::Create(this);
	Assets->RegisterMenuAtlases(TEXT("/Game/GUI/Atlases"), bLowEnd ? TEXT("/Low") : TEXT(""), true, false);
	Assets->AddFont(Assets->FontHandle72, TEXT("/Game/GUI/Fonts"), Assets->DefaultFontName);
	Assets->AddFont(Assets->FontHandle32, TEXT("/Game/GUI/Fonts"), Assets->DefaultFontName);

	AddStepButton(TEXT("Previous"), 0.0f, -1);
	AddStepButton(TEXT("Next"), 0.5f, 1);
	Title = UTWHUDTextBox::Create(
		RootObject, NAME_None, FString(), {.Font = Assets->FontHandle32, .Alignment = TBA_Left | TBA_Bottom});
	Title->SetSize(RootObject->GetSize());
	ShowLayout(LayoutNames[0]);
}

void APG2LayoutViewer::AddStepButton(const TCHAR* Name, float X, int32 Count)
{
	UTWHUDButton* Button = UTWHUDButton::Create(RootObject, Name);
	Button->SetSize(RootObject->GetSize() * FVector2D(0.5f, 1.0f));
	Button->SetPosition({RootObject->GetSize().X * X, 0.0f});
	Button->OnReleased.AddWeakLambda(this, [this, Count](UTWHUDButton*) { StepLayout(Count); });
}

void APG2LayoutViewer::StepLayout(int32 Count)
{
	int32 Index = 0;
	while (Index < LayoutCount && ShownLayout != LayoutNames[Index])
		++Index;
	ShowLayout(LayoutNames[(Index + Count + LayoutCount) % LayoutCount]);
}

void APG2LayoutViewer::ShowFrames(bool bShown)
{
	bFramesShown = bShown;
	ShowLayout(ShownLayout);
}

void APG2LayoutViewer::ShowLayout(const FString& LayoutName)
{
	// Before the first picture there are no assets.
	if (!Assets)
		return;
	ShownLayout = LayoutName;
	Title->SetText(LayoutName);
	if (Screen)
		Screen->Destroy();
	Screen = UTWHUDObject::Create(RootObject);
	Title->BringToFront();

	// What is in front comes first in a layout, but last among children. Texts stay readable, whatever lies over them.
	TArray<FLayoutData> Areas;
	Assets->FillLayout(FName(LayoutName), Areas);
	for (const ELayoutType Type : {LT_Image, LT_Area, LT_Text})
	{
		for (int32 Index = Areas.Num() - 1; Index >= 0; --Index)
		{
			if (Areas[Index].Type == Type)
				AddArea(Areas[Index]);
		}
	}
}

void APG2LayoutViewer::AddArea(const FLayoutData& Area)
{
	// Some names stand there twice, and by name only the first would be found.
	Screen->LayoutsArray = {Area};
	if (Area.Type == LT_Text)
		AddText(Area);
	else if (Area.ImageId != 0)
		UTWHUDImage::Create(Screen, Area.Name);
	else if (bFramesShown)
		NewObject<UPG2LayoutFrame>()->Init(Screen, Area.Name);
}

void APG2LayoutViewer::AddText(const FLayoutData& Area)
{
	FString Sample = Area.Name.ToString();
	Sample.RemoveFromStart(TEXT("area_text_"));
	UTWHUDTextBox::Create(
		Screen, Area.Name, Sample.Replace(TEXT("_"), TEXT(" ")), {.Font = Assets->FontHandle72, .bWraps = true});
}
