#include "Host/HostOptions.h"

FString FHostOptions::Read(const TArray<FString>& Arguments)
{
	for (int32 Index = 0; Index < Arguments.Num(); ++Index)
	{
		const FString& Name = Arguments[Index];
		if (Name == TEXT("--help") || Name == TEXT("-h"))
		{
			bHelp = true;
			return FString();
		}
		if (Name == TEXT("--headless"))
		{
			bHeadless = true;
			continue;
		}
		if (!Arguments.IsValidIndex(Index + 1))
			return FString::Printf(TEXT("%s is unknown, or its value is missing."), *Name);
		const FString Complaint = ReadValue(Name, Arguments[++Index]);
		if (!Complaint.IsEmpty())
			return Complaint;
	}
	if (bHeadless && Play.IsEmpty())
		return TEXT("Without a window somebody has to play: add --play FILE.");
	return FString();
}

FString FHostOptions::ReadValue(const FString& Name, const FString& Value)
{
	FString* const Texts[] = {&Play, &Shots, &Saved, &Map};
	static constexpr const TCHAR* TextNames[] = {TEXT("--play"), TEXT("--shots"), TEXT("--saved"), TEXT("--map")};
	for (int32 Index = 0; Index < ARRAY_COUNT(TextNames); ++Index)
	{
		if (Name == TextNames[Index])
		{
			*Texts[Index] = Value;
			return FString();
		}
	}

	if (Name == TEXT("--size"))
	{
		FString Width, Height;
		if (Value.Split(TEXT("x"), &Width, &Height))
			Size = {FCString::Atoi(*Width), FCString::Atoi(*Height)};
		constexpr int32 Largest = 8192;
		const bool bGood = !Width.IsEmpty() && FMath::Min(Size.X, Size.Y) > 0 && FMath::Max(Size.X, Size.Y) <= Largest;
		return bGood ? FString() : FString::Printf(TEXT("--size wants something like 1280x960, not %s."), *Value);
	}
	if (Name == TEXT("--painter"))
	{
		Painter = Value == TEXT("card") ? EPainter::Card : EPainter::Processor;
		const bool bGood = Value == TEXT("card") || Value == TEXT("processor");
		return bGood ? FString() : FString::Printf(TEXT("--painter is card or processor, not %s."), *Value);
	}
	if (Name != TEXT("--seed") && Name != TEXT("--step"))
		return FString::Printf(TEXT("%s is unknown."), *Name);
	if (!Value.IsNumeric())
		return FString::Printf(TEXT("%s wants a number, not %s."), *Name, *Value);
	if (Name == TEXT("--seed"))
		Seed = FCString::Atoi(*Value);
	else
		Step = FMath::Clamp(FCString::Atof(*Value), 0.0f, 1.0f);
	return FString();
}
