#include "UI/Widgets/WidgetBuilder.h"

#include "Object/PropertyKinds.h"
#include "UI/Widgets/Overlay.h"
#include "UI/Widgets/PropertyPath.h"
#include "UI/Widgets/UserWidget.h"
#include "UI/Widgets/WidgetTree.h"

FWidgetBuilder::FWidgetBuilder(UUserWidget& InOwner, FWidgetDesigns::FEntry& Entry) : Owner(InOwner), Design(Entry.Design), bReport(!Entry.bUsed)
{
	Entry.bUsed = true;
}

static UClass* FindWidgetClass(const FString& Name)
{
	UClass* Class = FindType<UClass>(Name);
	return Class && Class->IsChildOf(UWidget::StaticClass()) && !Class->HasAnyClassFlags(CLASS_Abstract) ? Class : nullptr;
}

void FWidgetBuilder::Report(int32 Line, const FString& Sentence) const
{
	if (bReport)
		Design.Report(Line, Sentence);
}

void FWidgetBuilder::Build()
{
	for (const FWidgetDesign::FNode& Node : Design.Nodes)
	{
		UWidget* Widget = MakeWidget(Node);
		Widgets.Add(Widget);
		Place(*Widget, Node);
		BindPart(Owner, *Widget);
	}
	for (const FWidgetDesign::FAnimation& Animation : Design.Animations)
		BindPart(Owner, *MakeAnimation(Animation));
}

UWidget* FWidgetBuilder::MakeWidget(const FWidgetDesign::FNode& Node)
{
	UClass* Class = FindWidgetClass(Node.Type);
	if (!Class)
	{
		Report(Node.Line, FString::Printf(TEXT("There is no kind of widget called '%s'."), *Node.Type));
		// What is inside shall still be seen.
		Class = UOverlay::StaticClass();
	}
	UWidget* Widget = Owner.WidgetTree->ConstructWidget<UWidget>(Class, Node.Name);
	Apply(*Widget, Node.Settings, Node.Line);
	if (UUserWidget* Inner = Cast<UUserWidget>(Widget))
		Inner->Initialize();
	return Widget;
}

void FWidgetBuilder::Place(UWidget& Widget, const FWidgetDesign::FNode& Node)
{
	if (Node.Parent == INDEX_NONE)
	{
		Owner.WidgetTree->RootWidget = &Widget;
		return;
	}
	UPanelWidget* Parent = Cast<UPanelWidget>(Widgets[Node.Parent]);
	if (UPanelSlot* Slot = Parent ? Parent->AddChild(&Widget) : nullptr)
		Apply(*Slot, Node.SlotSettings, Node.Line);
	else
		Report(Node.Line, FString::Printf(TEXT("There is no room for this in '%s'."), *Widgets[Node.Parent]->GetName()));
}

void FWidgetBuilder::Apply(UObject& Object, const TArray<FWidgetDesign::FSetting>& Settings, int32 Line)
{
	for (const FWidgetDesign::FSetting& Setting : Settings)
	{
		const FPropertyValue Found = FPropertyValue::Find(Object, Setting.Property);
		if (!Found.Property)
			Report(Line, FString::Printf(TEXT("'%s' has no property '%s'."), *Object.GetClass()->GetName(), *Setting.Property));
		else if (!Found.Set(Setting.Value))
			Report(Line, FString::Printf(TEXT("'%s' is no value for '%s'."), *Setting.Value, *Setting.Property));
	}
}

static bool ReadKey(const FWidgetDesign::FSetting& Key, FWidgetTrack::FKey& OutKey)
{
	TArray<FString> Numbers;
	Key.Value.ParseIntoArray(Numbers, TEXT(","));
	if (!Key.Property.IsNumeric() || Numbers.IsEmpty() || Numbers.Num() > 4)
		return false;
	OutKey.Time = FCString::Atof(*Key.Property);
	OutKey.Value = FLinearColor::White;
	float* const Parts[] = {&OutKey.Value.R, &OutKey.Value.G, &OutKey.Value.B, &OutKey.Value.A};
	for (int32 Index = 0; Index < Numbers.Num(); ++Index)
	{
		if (!Numbers[Index].IsNumeric())
			return false;
		*Parts[Index] = FCString::Atof(*Numbers[Index]);
	}
	return true;
}

UWidgetAnimation* FWidgetBuilder::MakeAnimation(const FWidgetDesign::FAnimation& Source)
{
	UWidgetAnimation* Animation = NewObject<UWidgetAnimation>(&Owner, Source.Name);
	Animation->Length = Source.Length;
	for (const FWidgetDesign::FSetting& Hook : Source.Hooks)
		Animation->Hooks.Add({FCString::Atof(*Hook.Value), FName(Hook.Property)});

	for (const FWidgetDesign::FTrack& SourceTrack : Source.Tracks)
	{
		const int64 Kind = StaticEnum<EWidgetTrack>()->GetValueByNameString(SourceTrack.Property);
		if (Kind == INDEX_NONE)
		{
			Report(SourceTrack.Line, FString::Printf(TEXT("An animation can't change '%s'."), *SourceTrack.Property));
			continue;
		}
		FWidgetTrack Track{SourceTrack.Widget, static_cast<EWidgetTrack>(Kind), SourceTrack.bLinear, {}};
		for (const FWidgetDesign::FSetting& SourceKey : SourceTrack.Keys)
		{
			if (FWidgetTrack::FKey Key; ReadKey(SourceKey, Key))
				Track.Keys.Add(Key);
			else
				Report(SourceTrack.Line, FString::Printf(TEXT("'%s:%s' is no time with a value."), *SourceKey.Property, *SourceKey.Value));
		}
		Animation->Tracks.Add(MoveTemp(Track));
	}
	return Animation;
}

void BindPart(UUserWidget& Owner, UObject& Part)
{
	const FObjectProperty* Member = CastField<FObjectProperty>(Owner.GetClass()->FindPropertyByName(Part.GetFName()));
	if (Member && !Member->HasAnyPropertyFlags(CPF_Transient))
		Member->SetObjectPropertyValue(Member->ContainerPtrToValuePtr(&Owner), &Part);
}
