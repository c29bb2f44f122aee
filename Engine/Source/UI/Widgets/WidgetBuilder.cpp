#include "UI/Widgets/WidgetBuilder.h"

#include "Object/AssetLoading.h"
#include "Object/PropertyKinds.h"
#include "Object/TypeRegistry.h"
#include "UI/Widgets/Overlay.h"
#include "UI/Widgets/PropertyPath.h"
#include "UI/Widgets/UserWidget.h"
#include "UI/Widgets/WidgetTree.h"

void FWidgetBuilder::Build()
{
	for (const FWidgetDesign::FNode& Node : Design.Nodes)
	{
		UWidget* Widget = MakeWidget(Node);
		Widgets.Add(Widget);
		Place(*Widget, Node);
		BindPart(Owner, Node.Name, *Widget);
	}
	for (const FWidgetDesign::FAnimation& Animation : Design.Animations)
		BindPart(Owner, Animation.Name, *MakeAnimation(Animation));
}

UClass* FWidgetBuilder::FindClass(const FWidgetDesign::FNode& Node) const
{
	UClass* Class = LoadClass<UWidget>(nullptr, *Node.Type);
	const bool bKnown = Class && !Class->HasAnyClassFlags(CLASS_Abstract);
	if (bKnown && !IsInside(Owner, Class))
		return Class;
	const TCHAR* const Complaint =
		bKnown ? TEXT("'%s' can't contain itself.") : TEXT("There is no kind of widget called '%s'.");
	Design.Report(Node.Line, FString::PrintfRuntime(Complaint, *Node.Type));
	// What is inside shall still be seen.
	return UOverlay::StaticClass();
}

UWidget* FWidgetBuilder::MakeWidget(const FWidgetDesign::FNode& Node)
{
	UWidget* Widget = Owner.WidgetTree->ConstructWidget<UWidget>(FindClass(Node), Node.Name);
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
		Design.Report(
			Node.Line, FString::Printf(TEXT("There is no room for this in '%s'."), *Design.Nodes[Node.Parent].Type));
}

void FWidgetBuilder::Apply(UObject& Object, const TArray<FWidgetDesign::FSetting>& Settings, int32 Line)
{
	for (const FWidgetDesign::FSetting& Setting : Settings)
	{
		const FPropertyValue Found = FPropertyValue::Find(Object, Setting.Property);
		if (!Found.Property)
			Design.Report(Line,
				FString::Printf(TEXT("'%s' has no property '%s'."), *Object.GetClass()->GetName(), *Setting.Property));
		else if (!Found.Set(Setting.Value))
			Design.Report(Line, FString::Printf(TEXT("'%s' is no value for '%s'."), *Setting.Value, *Setting.Property));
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
			Design.Report(
				SourceTrack.Line, FString::Printf(TEXT("An animation can't change '%s'."), *SourceTrack.Property));
			continue;
		}
		FWidgetTrack Track{SourceTrack.Widget, static_cast<EWidgetTrack>(Kind), SourceTrack.bLinear, {}};
		for (const FWidgetDesign::FSetting& SourceKey : SourceTrack.Keys)
		{
			if (FWidgetTrack::FKey Key; ReadKey(SourceKey, Key))
				Track.Keys.Add(Key);
			else
				Design.Report(SourceTrack.Line,
					FString::Printf(TEXT("'%s:%s' is no time with a value."), *SourceKey.Property, *SourceKey.Value));
		}
		Animation->Tracks.Add(MoveTemp(Track));
	}
	return Animation;
}

bool IsInside(const UUserWidget& Widget, const UClass* Class)
{
	const UObject* Outer = &Widget;
	while (Outer && Outer->GetClass() != Class)
		Outer = Outer->GetOuter();
	return Outer != nullptr;
}

void BindPart(UUserWidget& Owner, const FName& Name, UObject& Part)
{
	const FObjectProperty* Member = CastField<FObjectProperty>(Owner.GetClass()->FindPropertyByName(Name));
	if (Member && !Member->HasAnyPropertyFlags(CPF_Transient))
		Member->SetObjectPropertyValue(Member->ContainerPtrToValuePtr(&Owner), &Part);
}
