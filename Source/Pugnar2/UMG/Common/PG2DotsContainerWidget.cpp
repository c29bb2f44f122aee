#include "UMG/Common/PG2DotsContainerWidget.h"

#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/HorizontalBox.h"
#include "World/GameInstance.h"

void UPG2DotsContainerWidget::NativeConstruct()
{
	Super::NativeConstruct();
	if (MainCanvasPanelRef && Dots.IsEmpty())
		MainCanvasPanelRef->SetVisibility(ESlateVisibility::Hidden);
}

void UPG2DotsContainerWidget::SetDotCount(int32 Count)
{
	Clear();
	if (!DotsHorizontalBoxRef || !DotWidgetClass || !MainCanvasPanelRef)
		return;
	for (int32 Index = 0; Index < Count; ++Index)
	{
		Dots.Add(CreateWidget(GetGameInstance(), DotWidgetClass.Get()));
		DotsHorizontalBoxRef->AddChildToHorizontalBox(Dots.Last());
	}
	if (ParentCanvasPanelRef && ActiveDotWidgetClass && Count > 0)
	{
		ActiveDot = CreateWidget(GetGameInstance(), ActiveDotWidgetClass.Get());
		ActiveDot->SetRenderScale(ActiveDotScale);
		ParentCanvasPanelRef->AddChildToCanvas(ActiveDot)->SetAutoSize(true);
	}
	MainCanvasPanelRef->SetRenderOpacity(0.0f);
	MainCanvasPanelRef->SetVisibility(ESlateVisibility::SelfHitTestInvisible);
}

void UPG2DotsContainerWidget::SelectDot(int32 Index)
{
	ActiveIndex = FMath::Clamp(Index, 0, FMath::Max(Dots.Num() - 1, 0));
}

void UPG2DotsContainerWidget::SetProgress(float NewProgress)
{
	Progress = FMath::Clamp(NewProgress, 0.0f, 1.0f);
}

void UPG2DotsContainerWidget::Clear()
{
	for (UUserWidget* Dot : Dots)
		Dot->RemoveFromParent();
	Dots.Empty();
	if (ActiveDot)
		ActiveDot->RemoveFromParent();
	ActiveDot = nullptr;
	ActiveIndex = 0;
	bPlaced = false;
}

float UPG2DotsContainerWidget::GetTargetPlace() const
{
	if (Mode == EPG2DotsMode::Progress)
		return Progress;
	return Dots.Num() > 1 ? static_cast<float>(ActiveIndex) / static_cast<float>(Dots.Num() - 1) : 0.0f;
}

void UPG2DotsContainerWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (Dots.IsEmpty() || Dots[0]->GetCachedGeometry().GetLocalSize().X <= 0.0f)
		return;
	MainCanvasPanelRef->SetRenderOpacity(1.0f);
	const float Step = InDeltaTime / FMath::Max(DotMoveAnimationTime, 0.001f);
	Place = bPlaced ? FMath::FInterpConstantTo(Place, GetTargetPlace(), Step, 1.0f) : GetTargetPlace();
	bPlaced = true;
	ShowPlace();
}

void UPG2DotsContainerWidget::ShowPlace()
{
	if (!ActiveDot)
		return;
	const auto GetMiddle = [this](const UUserWidget* Dot)
	{
		return ParentCanvasPanelRef->GetCachedGeometry().AbsoluteToLocal(
			Dot->GetCachedGeometry().GetAbsolutePositionAtCoordinates({0.5f, 0.5f}));
	};
	const FVector2D First = GetMiddle(Dots[0]), Last = GetMiddle(Dots.Last());
	Cast<UCanvasPanelSlot>(ActiveDot->Slot)
		->SetPosition(First + (Last - First) * Place - ActiveDot->GetDesiredSize() / 2.0f);
}
