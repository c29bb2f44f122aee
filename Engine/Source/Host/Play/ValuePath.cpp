/*
 * Follows a dotted path through the engine's reflection and returns the value at its end as text.
 * FindStart turns the first name into an object, then Enter takes one name at a time and moves
 * Property and Value, which together tell where the walk stands. Results of functions live in the
 * walk itself until the text has been made.
 */
#include "Host/Play/ValuePath.h"

#include "Core/Console.h"
#include "Object/PropertyKinds.h"
#include "Host/Play/ScreenNames.h"
#include "World/Engine.h"
#include "World/GameMode.h"
#include "World/GameState.h"
#include "World/HUD.h"
#include "World/Pawn.h"
#include "World/PlayerController.h"
#include "World/World.h"

FValuePath::~FValuePath()
{
	for (FResult& Result : Results)
		Result.Property->DestructValue(Result.Memory.GetData());
}

TOptional<FString> FValuePath::Read(const FString& Path)
{
	TArray<FString> Names;
	Path.ParseIntoArray(Names, TEXT("."), false);
	UObject* Start = FindStart(Names[0]);
	if (Start && Names.Num() == 1)
		return Start->GetName();
	if (!Start)
	{
		// Variables have dots in their names, such as net.Delay, so the whole path is looked up.
		const IConsoleVariable* Variable = IConsoleManager::Get().FindConsoleVariable(FName(Path));
		return Variable ? TOptional<FString>(Variable->GetString()) : TOptional<FString>();
	}

	FValuePath Walk(Start);
	for (int32 Index = 1; Index < Names.Num(); ++Index)
	{
		if (!Walk.Enter(Names[Index]))
			return {};
	}
	// At least one Enter has succeeded here, so Property is set.
	return Walk.Property->ExportText(Walk.Value);
}

UObject* FValuePath::FindStart(const FString& Name)
{
	// Things on the screen come before the fixed names below.
	if (const TOptional<FNamedThing> Thing = FScreenNames::Find(Name))
		return Thing->Object;
	UWorld* World = GEngine ? GEngine->GetWorld() : nullptr;
	APlayerController* Player = World ? World->GetFirstPlayerController() : nullptr;
	const TPair<const TCHAR*, UObject*> Starts[] = {
		{TEXT("GameInstance"), GEngine ? GEngine->GameInstance : nullptr},
		{TEXT("World"), World},
		{TEXT("GameMode"), World ? World->GetAuthGameMode() : nullptr},
		{TEXT("GameState"), World ? World->GetGameState() : nullptr},
		{TEXT("Player"), Player},
		{TEXT("Pawn"), Player ? Player->GetPawn() : nullptr},
		{TEXT("HUD"), Player ? Player->GetHUD() : nullptr},
	};
	for (const auto& Known : Starts)
	{
		if (Name == Known.Key)
			return Known.Value;
	}
	return nullptr;
}

bool FValuePath::Enter(const FString& Name)
{
	// In "Player.Rounds.0.Score" the 0 is taken here, if Rounds is an array with at least one
	// element.
	if (const FArrayProperty* Array = CastField<FArrayProperty>(Property))
	{
		const int32 Index = FCString::Atoi(*Name);
		if (!Name.IsNumeric() || Index < 0 || Index >= Array->Num(Value))
			return false;
		Value = Array->GetElement(Value, Index);
		Property = Array->GetInner();
		return true;
	}
	if (const FStructProperty* Struct = CastField<FStructProperty>(Property))
		return EnterMember(*Struct->GetStruct(), Value, Name);

	// A plain value such as a number has nothing to enter; with no Property yet, the start object
	// itself is searched.
	if (const FObjectProperty* Reference = CastField<FObjectProperty>(Property))
		Object = Reference->GetObjectPropertyValue(Value);
	else if (Property)
		return false;
	return IsValid(Object) && (EnterMember(*Object->GetClass(), Object, Name) || EnterResult(Name));
}

bool FValuePath::EnterMember(const UStruct& Struct, const void* Container, const FString& Name)
{
	const FProperty* Member = Struct.FindPropertyByName(FName(Name));
	if (!Member)
		return false;
	Property = Member;
	Value = Member->ContainerPtrToValuePtr(Container);
	return true;
}

bool FValuePath::EnterResult(const FString& Name)
{
	const UFunction* Function = Object->FindFunction(FName(Name));
	// Arguments can't be given in a path, so only functions without any will do.
	if (!Function || !Function->GetReturnProperty() || !Function->GetParameters().IsEmpty())
		return false;
	Property = Function->GetReturnProperty();
	FResult& Result = Results.Add_GetRef({Property, {}});
	Result.Memory.SetNum(Property->GetSize());
	// The memory must hold a live value before the function is called; the destructor ends its
	// life.
	Property->ConstructValue(Result.Memory.GetData());
	Function->Invoke(Object, nullptr, Result.Memory.GetData());
	Value = Result.Memory.GetData();
	return true;
}
