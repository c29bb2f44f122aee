#include "EventScreens/PG2LiveOpsPopup.h"

#include "Events/PG2LiveOpsTypes.h"
#include "Shared/PG2Utils.h"
#include "UI/Widgets/Image.h"
#include "UI/Widgets/VerticalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/PG2Slider.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2LiveOpsPopup::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(CloseButtonRef, &UPG2LiveOpsPopup::ClosePopup);
	if (ScrollBoxSliderRef)
		ScrollBoxSliderRef->OnValueChanged.AddUniqueDynamic(this, &UPG2LiveOpsPopup::OnScrollBoxSliderValueChanged);
}

void UPG2LiveOpsPopup::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	// The row also moves by itself, towards what is new.
	if (TasksScrollBoxRef)
		OnUserScrolledScrollBox(TasksScrollBoxRef->GetScrollOffset());
}

void UPG2LiveOpsPopup::ShowArt(const FLiveOpsEvent& Event)
{
	const TPair<UPG2Image*, FString> Pictures[] = {{BackgroundImageRef, Event.EventBackgroundImage},
		{BoxerImageRef, Event.EventMainImage}, {MainFlagImageRef, Event.EventMainFlagImage}};
	for (const auto& [Image, Item] : Pictures)
	{
		WidgetHelpers::Show(Image, !Item.IsEmpty());
		if (Image && !Item.IsEmpty())
			Image->ShowAtlasItem(Item);
	}
	constexpr int32 Endless = 0;
	if (Event.bEventMainFlagWaving)
		PlayAnimation(FlagWavingAnimationRef, 0.0f, Endless);
}

void UPG2LiveOpsPopup::ShowCompletedColors(UVerticalBox* Background, const FLiveOpsEvent& Event)
{
	constexpr int32 BandCount = 24;
	constexpr FLinearColor UsualUpper(0.16f, 0.35f, 0.16f), UsualLower(0.06f, 0.16f, 0.08f);
	if (!Background || Background->GetChildrenCount() > 0)
		return;
	const FLinearColor Upper = ReadColor(Event.CompleteTaskUpColor, UsualUpper);
	const FLinearColor Lower = ReadColor(Event.CompleteTaskDownColor, UsualLower);
	for (int32 Index = 0; Index < BandCount; ++Index)
	{
		UImage* Band = NewObject<UImage>(Background);
		Band->SetColorAndOpacity(FMath::Lerp(Upper, Lower, static_cast<float>(Index) / (BandCount - 1)));
		Background->AddChildToVerticalBox(Band)->SetSize(ESlateSizeRule::Fill);
	}
}

FLinearColor UPG2LiveOpsPopup::ReadColor(const FString& Text, const FLinearColor& Otherwise)
{
	const TArray<FString> Parts = PG2Utils::SplitString(Text, TEXT(","), true, true);
	const auto Read = [&Parts](int32 Index) { return static_cast<float>(FCString::Atoi(*Parts[Index])) / 255.0f; };
	return Parts.Num() == 3 ? FLinearColor(Read(0), Read(1), Read(2)) : Otherwise;
}

// --- The row of tasks

void UPG2LiveOpsPopup::ShowScrollFurniture(int32 TaskCount)
{
	constexpr int32 TasksInView = 4;
	bScrollArrows = TaskCount > TasksInView;
	UpdateArrows();
}

void UPG2LiveOpsPopup::OnUserScrolledScrollBox(float CurrentOffset)
{
	const float End = TasksScrollBoxRef->GetScrollOffsetOfEnd();
	if (ScrollBoxSliderRef && End > 0.0f)
		ScrollBoxSliderRef->SetValue(CurrentOffset / End);
	UpdateArrows();
}

void UPG2LiveOpsPopup::OnScrollBoxSliderValueChanged(float Value)
{
	if (TasksScrollBoxRef)
		TasksScrollBoxRef->SetScrollOffset(TasksScrollBoxRef->GetScrollOffsetOfEnd() * Value);
	UpdateArrows();
}

void UPG2LiveOpsPopup::UpdateArrows()
{
	// A wide screen may have room for all tasks.
	const bool bScrolls = bScrollArrows && TasksScrollBoxRef && TasksScrollBoxRef->GetScrollOffsetOfEnd() > 0.0f;
	const float Place = ScrollBoxSliderRef ? ScrollBoxSliderRef->GetValue() : 0.0f;
	WidgetHelpers::Show(ScrollBoxSliderCanvasPanelRef, bScrolls);
	WidgetHelpers::Show(LeftArrowScaleBoxRef, bScrolls && Place > 0.0f);
	WidgetHelpers::Show(RightArrowScaleBoxRef, bScrolls && Place < 1.0f);
}
