#include "UI/Widgets/UserWidget.h"

#include "Object/Function.h"
#include "Object/NewObject.h"
#include "UI/Widgets/WidgetBuilder.h"
#include "UI/Widgets/WidgetDesigns.h"
#include "UI/Widgets/WidgetPainter.h"
#include "UI/Widgets/WidgetScreen.h"
#include "UI/Widgets/WidgetTree.h"
#include "World/GameInstance.h"
#include "World/GameplayStatics.h"

UUserWidget* CreateWidget(UObject* Owner, UClass* WidgetClass)
{
	// The widget may outlive the level in which it was made.
	if (UGameInstance* GameInstance = UGameplayStatics::GetGameInstance(Owner))
		Owner = GameInstance;
	UUserWidget* Widget = NewObject<UUserWidget>(Owner, WidgetClass);
	if (Widget)
		Widget->Initialize();
	return Widget;
}

void UUserWidget::Initialize()
{
	if (bInitialized)
		return;
	bInitialized = true;
	WidgetTree = NewObject<UWidgetTree>(this);
	if (const TSharedPtr<const FWidgetDesign> Design = FWidgetDesigns::Get().Find(GetClass()))
		FWidgetBuilder(*this, *Design).Build();
	else
		BuildFromMembers(*this);
	NativeOnInitialized();
}

UWidget* UUserWidget::GetRootWidget() const
{
	return WidgetTree ? WidgetTree->RootWidget : nullptr;
}

UWidget* UUserWidget::GetWidgetFromName(const FName& Name) const
{
	return WidgetTree ? WidgetTree->FindWidget(Name) : nullptr;
}

void UUserWidget::AddToViewport(int32 ZOrder)
{
	FWidgetScreen::Get().Add(this, ZOrder);
}

void UUserWidget::RemoveFromViewport()
{
	if (IsInViewport())
		RemoveFromParent();
}

bool UUserWidget::IsInViewport() const
{
	return FWidgetScreen::Get().Has(this);
}

void UUserWidget::RebuildWidget()
{
	Initialize();
	if (UWidget* Root = GetRootWidget())
	{
		Root->Container = this;
		Root->TakeWidget();
	}
}

void UUserWidget::OnWidgetRebuilt()
{
	NativePreConstruct();
	NativeConstruct();
}

void UUserWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	if (bReleaseChildren && GetRootWidget())
		GetRootWidget()->ReleaseWidget();
}

FVector2D UUserWidget::ComputeDesiredSize()
{
	return GetRootWidget() ? GetRootWidget()->GetDesiredSize() : FVector2D();
}

void UUserWidget::ArrangeChildren(const FVector2D& Size)
{
	if (GetRootWidget())
		GetRootWidget()->Arrange(FVector2D::ZeroVector, Size);
}

void UUserWidget::Paint(FWidgetPainter& Painter) const
{
	Painter.PaintTinted(*this, ColorAndOpacity);
}
