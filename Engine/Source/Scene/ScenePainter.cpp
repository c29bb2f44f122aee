#include "Scene/ScenePainter.h"

#include "Core/Log.h"
#include "Platform/CardTexture.h"
#include "Platform/GraphicsCard.h"
#include "Scene/CardScenePainter.h"
#include "Scene/SceneRenderer.h"

#include <epoxy/gl.h>

DEFINE_LOG_CATEGORY_STATIC(LogScene, Log, All);

namespace
{
/** A lit wall that throws a shadow: every tool of a painter has to work for it. */
FSceneFrame MakeTrialFrame()
{
	const TSharedPtr<FSceneMesh> Wall = MakeShared<FSceneMesh>();
	for (const FVector& Corner :
		{FVector(100, -60, -60), FVector(100, 60, -60), FVector(100, 60, 60), FVector(100, -60, 60)})
		Wall->Vertices.Add({.Position = Corner, .Normal = -FVector::ForwardVector});
	Wall->Triangles = {0, 2, 1, 0, 3, 2};
	Wall->Elements.Add({});
	Wall->Bones.Add(NAME_None);
	Wall->BindPlaces.Add({});

	FSceneFrame Frame;
	Frame.View.FOV = 90.0f;
	Frame.Background = FColor::Blue;
	Frame.Lights.Add(
		{.Direction = FVector::ForwardVector, .Color = {0.8f, 0.4f, 0.1f}, .bSun = true, .bCastsShadow = true});
	FSceneItem& Item = Frame.Items.AddDefaulted_GetRef();
	Item.Mesh = Wall;
	Item.Bones.Add({});
	Item.Colors.Add(FLinearColor::White);
	Item.bCastsShadow = true;
	return Frame;
}

/** What is wrong with a picture that the processor can draw, too. */
FString Try(FCardScenePainter& Card)
{
	constexpr int32 Side = 16;
	constexpr int32 LargestDifference = 40;
	const FSceneFrame Frame = MakeTrialFrame();
	FCardTexture Target({Side, Side});
	Card.Draw(Frame, Target, {}, 0);
	const FPicture Drawn = Target.GetTarget().Read(), Expected = FSceneRenderer().Draw(Frame, {Side, Side});
	for (const FIntPoint& Place : {FIntPoint(0, 0), FIntPoint(Side / 2, Side / 2)})
	{
		const FColor &A = Drawn.At(Place.X, Place.Y), &B = Expected.At(Place.X, Place.Y);
		for (uint8 FColor::*Channel : {&FColor::R, &FColor::G, &FColor::B})
		{
			if (Card.GetFault().IsEmpty() && FMath::Abs(A.*Channel - B.*Channel) > LargestDifference)
				return TEXT("its pictures are wrong");
		}
	}
	return Card.GetFault();
}

int32 Ask(uint32 Question)
{
	int32 Answer = 0;
	glGetIntegerv(Question, &Answer);
	return Answer;
}

/** Whoever was chosen. What the card can't do after all, the processor does. */
class FChosenPainter : public FScenePainter
{
public:
	void Draw(const FSceneFrame& Frame, FCardTexture& Target, const FPictureMood& Mood, int32 Economy) override
	{
		if (!bChosen || Generation != FGraphicsCard::GetGeneration())
			Choose();
		if (Card)
		{
			Card->Draw(Frame, Target, Mood, Economy);
			if (Card->GetFault().IsEmpty())
				return;
			GiveUpCard(Card->GetFault());
		}
		Processor.Draw(Frame, Target, Mood, Economy);
	}
	float GetDuration() const override { return Card ? Card->GetDuration() : Processor.GetDuration(); }

	void Want(EScenePainter NewWanted)
	{
		Wanted = NewWanted;
		bChosen = false;
	}

private:
	EScenePainter Wanted = EScenePainter::Best;
	bool bChosen = false;
	int32 Generation = 0;
	TUniquePtr<FCardScenePainter> Card;
	FSceneRenderer Processor;

	void Choose()
	{
		bChosen = true;
		// What it made went with the card, if that was lost.
		if (std::exchange(Generation, FGraphicsCard::GetGeneration()) != FGraphicsCard::GetGeneration())
			Card.Release();
		Card.Reset();
		FCardAnswers Answers{.bIsProcessor = FGraphicsCard::IsProcessor(),
			.BlockStep = Ask(GL_UNIFORM_BUFFER_OFFSET_ALIGNMENT),
			.LargestBlock = Ask(GL_MAX_UNIFORM_BLOCK_SIZE),
			.LargestTexture = Ask(GL_MAX_TEXTURE_SIZE),
			.MostLayers = Ask(GL_MAX_ARRAY_TEXTURE_LAYERS)};
		const bool bSomebodyWaits = FGraphicsCard::HasWindow();
		if (FPainterChoice(Wanted, bSomebodyWaits, Answers).bCard)
		{
			Card = MakeUnique<FCardScenePainter>();
			Answers.Fault = Try(*Card);
		}
		const FPainterChoice Choice(Wanted, bSomebodyWaits, Answers);
		if (!Choice.Reason.IsEmpty())
			GiveUpCard(Choice.Reason);
	}
	void GiveUpCard(const FString& Reason)
	{
		PG_LOG(LogScene, Warning, TEXT("The processor draws instead of the graphics card (%s): %s."),
			*FGraphicsCard::GetName(), *Reason);
		Card.Reset();
	}
};

FChosenPainter& GetChosen()
{
	static FChosenPainter& Painter = *new FChosenPainter;
	return Painter;
}
}

FScenePainter& FScenePainter::Get()
{
	return GetChosen();
}

void FScenePainter::Choose(EScenePainter Wanted)
{
	GetChosen().Want(Wanted);
}
