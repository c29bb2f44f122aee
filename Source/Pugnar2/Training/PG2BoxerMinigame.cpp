#include "Training/PG2BoxerMinigame.h"

#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PunchKeys.h"
#include "Fight/PG2InputComponent.h"
#include "Training/PG2MinigameTraining.h"

float APG2BoxerMinigame::PlayMove(UAnimMontage* Move, float Speed)
{
	UAnimInstance* Animation = Mesh ? Mesh->GetAnimInstance() : nullptr;
	if (!Animation || !Move)
		return 0.0f;
	LastAnimPlaySpeedRatio = Speed;
	return Animation->Montage_Play(Move, Speed);
}

void APG2BoxerMinigame::SetAutoInput(bool Enable)
{
	if (Minigame)
		Minigame->SetAutoInput(Enable);
}

UInputComponent* APG2BoxerMinigame::CreatePlayerInputComponent()
{
	return NewObject<UPG2InputComponent>(this, TEXT("BoxerMinigameInputComponent"));
}

void APG2BoxerMinigame::SetupPlayerInputComponent(UInputComponent* Input)
{
	Super::SetupPlayerInputComponent(Input);
	UPG2InputComponent* Touch = Cast<UPG2InputComponent>(Input);
	if (!Touch || !Minigame)
		return;
	for (const bool bLeft : {true, false})
	{
		FPG2TouchBinding Tap;
		Tap.Zone = bLeft ? ETouchZone::LeftHalf : ETouchZone::RightHalf;
		Tap.ActionDelegate = FSimpleDelegate::CreateWeakLambda(this, [this, bLeft] { Minigame->OnAreaPressed(bLeft); });
		Touch->BindTouchGesture(Tap);
		Tap.KeyEvent = IE_Released;
		Tap.ActionDelegate =
			FSimpleDelegate::CreateWeakLambda(this, [this, bLeft] { Minigame->OnAreaReleased(bLeft); });
		Touch->BindTouchGesture(Tap);
		FPG2TouchBinding Swipe;
		Swipe.Zone = Tap.Zone;
		Swipe.ValueKind = EGestureValue::Swipe;
		Swipe.SwipeDelegate = FPG2GestureDelegate::CreateWeakLambda(
			this, [this, bLeft](FVector Direction) { Minigame->OnGesture(bLeft, Direction); });
		Touch->BindTouchGesture(Swipe);
	}
	for (const FPunchKey& Key : PunchKeys)
	{
		for (const EInputEvent Event : {IE_Pressed, IE_Released})
			Input->BindAction(Key.Name, Event,
				FSimpleDelegate::CreateWeakLambda(
					this, [this, Key, Event] { Minigame->OnPunchKey(Key.Punch, Event == IE_Pressed); }));
	}
	Input->BindAction(
		TEXT("Focus"), IE_Pressed, FSimpleDelegate::CreateWeakLambda(this, [this] { Minigame->UseFocus(); }));
}
