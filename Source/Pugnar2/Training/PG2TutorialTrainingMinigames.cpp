#include "Training/PG2TutorialTrainingMinigames.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Training/PG2MinigameHeavybag.h"
#include "Training/PG2MinigameJumpingRope.h"
#include "Training/PG2MinigameSpeedbag.h"
#include "World/World.h"

using EGesture = ETutorialGesture;

namespace
{
/** The profile's number for each lesson. */
int32 GetLessonNumber(EMinigameType Type)
{
	return Type == EMinigameType::MT_HeavyBag ? 0 : Type == EMinigameType::MT_JumpingRope ? 1 : 2;
}

UClass* GetLessonClass(EMinigameType Type)
{
	if (Type == EMinigameType::MT_HeavyBag)
		return APG2TutorialHeavyBag::StaticClass();
	return Type == EMinigameType::MT_JumpingRope ? APG2TutorialJumpingRope::StaticClass()
												 : APG2TutorialSpeedBag::StaticClass();
}

template <typename T>
constexpr uint8 Number(T Value)
{
	return static_cast<uint8>(Value);
}
}

void APG2TutorialTrainingMinigames::TeachIfNew(APG2MinigameTraining& Minigame)
{
	const UPG2GameInstance* Game = Minigame.GetGameInstance<UPG2GameInstance>();
	const EMinigameType Type = Minigame.GetMinigameKind();
	if (!Game || Game->GetPlayerProfile()->IsTrainingTutorialDone(GetLessonNumber(Type)))
		return;
	auto* Lesson = Minigame.GetWorld()->SpawnActor<APG2TutorialTrainingMinigames>(GetLessonClass(Type));
	Lesson->Minigame = &Minigame;
	Lesson->Connect(Minigame);
	Minigame.SetPatient(true);
	Lesson->BeginStep();
}

FTutorialView APG2TutorialTrainingMinigames::GetView() const
{
	if (!IsRunning())
		return {};
	const FStep& Step = GetStep();
	FTutorialView View;
	View.Number = StepIndex;
	View.Text = GetLessonText(Step.TextKey);
	View.Gesture = Step.Gesture;
	View.bLeft = Step.bLeft;
	View.bBothHands = Step.bBothHands;
	View.bTapToContinue = IsReading();
	Dim(View);
	return View;
}

void APG2TutorialTrainingMinigames::Dim(FTutorialView& View) const
{
	View.bDimLeft = !IsReading() && (View.bLeft || View.bBothHands);
	View.bDimRight = !IsReading() && (!View.bLeft || View.bBothHands);
}

void APG2TutorialTrainingMinigames::BeginStep()
{
	// Nobody reads while he boxes.
	Minigame->SetHeld(IsReading());
	if (IsReading())
		return;
	Ask(GetStep());
	if (!Minigame->IsMinigameStarted())
		Minigame->StartMinigame();
}

void APG2TutorialTrainingMinigames::OnTapToContinue(UTWHUDObject* Sender)
{
	if (IsRunning() && IsReading())
		NextStep();
}

void APG2TutorialTrainingMinigames::NextStep()
{
	++StepIndex;
	if (IsRunning())
		BeginStep();
	else
		FinishLesson();
}

void APG2TutorialTrainingMinigames::AskAgain()
{
	if (IsRunning() && !IsReading())
		Ask(GetStep());
}

void APG2TutorialTrainingMinigames::OnActionGraded(EMinigameInput Grade)
{
	if (!IsRunning() || IsReading())
		return;
	if (Grade == EMinigameInput::EMI_Wrong)
		AskAgain();
	else
		NextStep();
}

void APG2TutorialTrainingMinigames::FinishLesson()
{
	Minigame->SetHeld(false);
	Minigame->SetPatient(false);
	UPG2PlayerProfile* Profile = GetPG2GameInstance()->GetPlayerProfile();
	Profile->SetTrainingTutorialDone(GetLessonNumber(Minigame->GetMinigameKind()), true);
	Profile->Save();
}

// --- The heavy bag: one hand, then the other

const TArray<APG2TutorialTrainingMinigames::FStep>& APG2TutorialHeavyBag::GetSteps() const
{
	using enum EMinigameHeavyAction;
	static const TArray<FStep> Steps = {
		{TEXT("TUTORIAL_GYM_14")},
		{TEXT("TUTORIAL_GYM_4"), EGesture::Jab, true, false, Number(EMHA_JabLeftHead)},
		{TEXT("TUTORIAL_GYM_6"), EGesture::Hook, true, false, Number(EMHA_HookLeftHead)},
		{TEXT("TUTORIAL_GYM_8"), EGesture::Uppercut, true, false, Number(EMHA_UppercutLeftHead),
			TEXT("TUTORIAL_GYM_8_INWARDS")},
		{TEXT("TUTORIAL_GYM_11"), EGesture::BodyHit, true, false, Number(EMHA_JabLeftBody),
			TEXT("TUTORIAL_GYM_11_INWARDS")},
		{TEXT("TUTORIAL_GYM_5"), EGesture::Jab, false, false, Number(EMHA_JabRightHead)},
		{TEXT("TUTORIAL_GYM_7"), EGesture::Hook, false, false, Number(EMHA_HookRightHead)},
		{TEXT("TUTORIAL_GYM_9"), EGesture::Uppercut, false, false, Number(EMHA_UppercutRightHead),
			TEXT("TUTORIAL_GYM_9_INWARDS")},
		{TEXT("TUTORIAL_GYM_12"), EGesture::BodyHit, false, false, Number(EMHA_JabRightBody),
			TEXT("TUTORIAL_GYM_12_INWARDS")},
		{TEXT("TUTORIAL_CM_OUTRO_2")},
	};
	return Steps;
}

FTutorialView APG2TutorialHeavyBag::GetView() const
{
	FTutorialView View = Super::GetView();
	if (View.Gesture == EGesture::None)
		return View;
	View.Text = GetLessonText(TEXT("TUTORIAL_GYM_14"));
	View.bInwards = GetStep().InwardsKey && MinigameHeavyBag && MinigameHeavyBag->HasOneArea();
	View.HandTextKey = View.bInwards ? GetStep().InwardsKey : GetStep().TextKey;
	return View;
}

void APG2TutorialHeavyBag::Connect(APG2MinigameTraining& NewMinigame)
{
	MinigameHeavyBag = CastChecked<APG2MinigameHeavybag>(&NewMinigame);
	MinigameHeavyBag->OnTileCompleted.AddWeakLambda(this,
		[this](int32)
		{
			if (IsRunning())
				NextStep();
		});
	// When only words are left, that is for nothing.
	MinigameHeavyBag->OnSequenceEnded.AddWeakLambda(this,
		[this]
		{
			if (IsRunning())
				Ask(GetStep());
		});
}

void APG2TutorialHeavyBag::Ask(const FStep& Step)
{
	// What is left of this hand's punches, in one sequence.
	TArray<EMinigameHeavyAction> Actions;
	for (int32 Index = GetStepIndex(); GetSteps()[Index].Gesture != EGesture::None; ++Index)
	{
		if (GetSteps()[Index].bLeft == Step.bLeft)
			Actions.Add(static_cast<EMinigameHeavyAction>(GetSteps()[Index].Asked));
	}
	MinigameHeavyBag->SetNextActions(Actions);
}

// --- The jumping rope

const TArray<APG2TutorialTrainingMinigames::FStep>& APG2TutorialJumpingRope::GetSteps() const
{
	static const TArray<FStep> Steps = {
		{TEXT("TUTORIAL_GYM_10")},
		{TEXT("TUTORIAL_GYM_13"), EGesture::RopeCircle, true, false, Number(ECircleType::Right)},
		{TEXT("TUTORIAL_GYM_13B"), EGesture::RopeCircle, false, false, Number(ECircleType::Left)},
		{TEXT("TUTORIAL_GYM_13C"), EGesture::RopeCircle, false, true, Number(ECircleType::Both)},
		{TEXT("TUTORIAL_CM_OUTRO_2")},
	};
	return Steps;
}

void APG2TutorialJumpingRope::Connect(APG2MinigameTraining& NewMinigame)
{
	MinigameJumpingRope = CastChecked<APG2MinigameJumpingRope>(&NewMinigame);
	NewMinigame.OnActionGraded.AddUObject(this, &APG2TutorialJumpingRope::OnActionGraded);
}

void APG2TutorialJumpingRope::Ask(const FStep& Step)
{
	MinigameJumpingRope->SetNextCircles({static_cast<ECircleType>(Step.Asked)});
}

// --- The speed bag

const TArray<APG2TutorialTrainingMinigames::FStep>& APG2TutorialSpeedBag::GetSteps() const
{
	using enum EMinigameBonus;
	static const TArray<FStep> Steps = {
		{TEXT("TUTORIAL_GYM_15")},
		{TEXT("TUTORIAL_GYM_16"), EGesture::Target, false, false, Number(EMB_None)},
		{TEXT("TUTORIAL_GYM_16"), EGesture::Target, false, false, Number(EMB_None)},
		{TEXT("TUTORIAL_GYM_21_1_3"), EGesture::LeaveTarget, false, false, Number(EMB_Fail)},
		{TEXT("TUTORIAL_CM_OUTRO_2")},
	};
	return Steps;
}

void APG2TutorialSpeedBag::Connect(APG2MinigameTraining& NewMinigame)
{
	MinigameSpeedBag = CastChecked<APG2MinigameSpeedbag>(&NewMinigame);
	NewMinigame.OnActionGraded.AddUObject(this, &APG2TutorialSpeedBag::OnActionGraded);
}

void APG2TutorialSpeedBag::Ask(const FStep& Step)
{
	bSawBadTile = false;
	MinigameSpeedBag->SetNextTiles({static_cast<EMinigameBonus>(Step.Asked)});
}

void APG2TutorialSpeedBag::Dim(FTutorialView& View) const
{
	// Something to read, or to look at.
	View.bDimLeft = View.bDimRight = IsReading() || GetStep().Gesture == EGesture::LeaveTarget;
}

void APG2TutorialSpeedBag::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (!IsRunning() || GetStep().Gesture != EGesture::LeaveTarget)
		return;
	const bool bThere = !MinigameSpeedBag->GetTiles().IsEmpty();
	bSawBadTile |= bThere;
	// Nobody has touched it, or it would have been asked for again.
	if (bSawBadTile && !bThere)
		NextStep();
}
