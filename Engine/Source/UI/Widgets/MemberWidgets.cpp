#include "UI/Widgets/WidgetBuilder.h"

#include "Object/PropertyKinds.h"
#include "UI/Widgets/Button.h"
#include "UI/Widgets/CanvasPanel.h"
#include "UI/Widgets/ScaleBox.h"
#include "UI/Widgets/TextBlock.h"
#include "UI/Widgets/UserWidget.h"
#include "UI/Widgets/VerticalBox.h"
#include "UI/Widgets/WidgetTree.h"

namespace
{

/** "CloseButtonRef" becomes "Close Button". */
FString GetCaption(const FString& MemberName)
{
	FString Name = MemberName;
	Name.RemoveFromEnd(TEXT("Ref"));
	FString Caption;
	for (int32 Index = 0; Index < Name.Len(); ++Index)
	{
		const bool bNewWord = Index > 0 && Name[Index] != FChar::ToLower(Name[Index])
			&& Name[Index - 1] == FChar::ToLower(Name[Index - 1]);
		if (bNewWord)
			Caption += TEXT(" ");
		Caption += Name[Index];
	}
	return Caption;
}

UWidget* MakeMember(UUserWidget& Owner, UClass* Class, const FString& Name)
{
	if (Class->HasAnyClassFlags(CLASS_Abstract))
		Class = UCanvasPanel::StaticClass();
	if (IsInside(Owner, Class))
		return nullptr;
	UWidget* Widget = Owner.WidgetTree->ConstructWidget<UWidget>(Class, FName(Name));
	if (UButton* Button = Cast<UButton>(Widget))
	{
		UTextBlock* Caption = Owner.WidgetTree->ConstructWidget<UTextBlock>();
		Caption->SetText(FText::FromString(GetCaption(Name)));
		Button->SetContent(Caption);
	}
	if (UUserWidget* Inner = Cast<UUserWidget>(Widget))
		Inner->Initialize();
	return Widget;
}

}

void BuildFromMembers(UUserWidget& Owner)
{
	UVerticalBox* Column = Owner.WidgetTree->ConstructWidget<UVerticalBox>();
	for (TFieldIterator<FObjectProperty> It(Owner.GetClass()); It; ++It)
	{
		UClass* Class = It->GetPropertyClass();
		if (It->HasAnyPropertyFlags(CPF_Transient))
			continue;
		if (Class->IsChildOf(UWidgetAnimation::StaticClass()))
		{
			UWidgetAnimation* Animation = NewObject<UWidgetAnimation>(&Owner, It->GetFName());
			Animation->Length = 0.25f;
			BindPart(Owner, It->GetFName(), *Animation);
			continue;
		}
		if (!Class->IsChildOf(UWidget::StaticClass()))
			continue;
		if (UWidget* Widget = MakeMember(Owner, Class, It->GetName()))
		{
			Column->AddChildToVerticalBox(Widget)->HorizontalAlignment = HAlign_Center;
			BindPart(Owner, It->GetFName(), *Widget);
		}
	}
	if (!Column->HasAnyChildren())
		return;

	// Some classes have more members than the screen has room for.
	UScaleBox* Root = Owner.WidgetTree->ConstructWidget<UScaleBox>();
	Root->SetStretchDirection(EStretchDirection::DownOnly);
	Root->SetContent(Column);
	Owner.WidgetTree->RootWidget = Root;
}
