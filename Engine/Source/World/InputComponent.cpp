#include "World/InputComponent.h"

#include "Core/Config/ConfigCache.h"

namespace
{

struct FKeyMapping
{
	FKey Key;
	FName Name;
	float Scale = 1.0f;
};

TArray<FKeyMapping> ReadKeyMappings(const TCHAR* Kind)
{
	TArray<FString> Lines;
	GConfig->GetArray(TEXT("/Script/Engine.InputSettings"), Kind, Lines, GInputIni);
	TArray<FKeyMapping> Mappings;
	for (const FString& Line : Lines)
	{
		TArray<FString> Pieces;
		Line.ParseIntoArray(Pieces, TEXT(":"));
		if (Pieces.Num() >= 2)
			Mappings.Add({FKey(Pieces[0]), FName(Pieces[1]), Pieces.Num() > 2 ? FCString::Atof(*Pieces[2]) : 1.0f});
	}
	return Mappings;
}

const TArray<FKeyMapping>& GetActionKeys()
{
	static const TArray<FKeyMapping> Mappings = ReadKeyMappings(TEXT("ActionMappings"));
	return Mappings;
}

const TArray<FKeyMapping>& GetAxisKeys()
{
	static const TArray<FKeyMapping> Mappings = ReadKeyMappings(TEXT("AxisMappings"));
	return Mappings;
}

}

void UInputComponent::ClearBindings()
{
	ActionBindings.Empty();
	AxisBindings.Empty();
}

bool UInputComponent::RunAction(const FString& ActionName, EInputEvent Event) const
{
	const FName Name(ActionName);
	for (const FInputActionBinding& Binding : ActionBindings)
	{
		if (Binding.ActionName != Name || Binding.KeyEvent != Event || !Binding.ActionDelegate.IsBound())
			continue;
		// The handler may change the bindings.
		const FSimpleDelegate Handler = Binding.ActionDelegate;
		return Handler.ExecuteIfBound();
	}
	return false;
}

bool UInputComponent::InputKey(const FKey& Key, EInputEvent Event)
{
	if (Event == IE_Pressed)
		HeldKeys.Add(Key);
	else if (Event == IE_Released)
		HeldKeys.Remove(Key);

	bool bKnown = GetAxisKeys().ContainsByPredicate([&](const FKeyMapping& Mapping) { return Mapping.Key == Key; });
	for (const FKeyMapping& Mapping : GetActionKeys())
		if (Mapping.Key == Key)
			bKnown |= RunAction(Mapping.Name.ToString(), Event);
	return bKnown;
}

void UInputComponent::TickAxes()
{
	for (int32 Index = 0; Index < AxisBindings.Num(); ++Index)
	{
		FInputAxisBinding& Binding = AxisBindings[Index];
		float Value = 0.0f;
		for (const FKeyMapping& Mapping : GetAxisKeys())
			if (Mapping.Name == Binding.AxisName && HeldKeys.Contains(Mapping.Key))
				Value += Mapping.Scale;

		const bool bHeard = Value != 0.0f || Binding.AxisValue != 0.0f;
		Binding.AxisValue = Value;
		if (bHeard)
			TDelegate<void(float)>(Binding.AxisDelegate).ExecuteIfBound(Value);
	}
}
