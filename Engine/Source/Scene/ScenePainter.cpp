#include "Scene/ScenePainter.h"

#include "Core/Forever.h"
#include "Core/Log.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"
#include "Scene/CardAnswers.h"
#include "Scene/CardScenePainter.h"
#include "Scene/ProcessorScenePainter.h"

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
	FDrawTexture Target({Side, Side});
	Card.Draw(Frame, Target, {}, 0);
	const FPicture Drawn = Target.GetTarget().Read(), Expected = FProcessorScenePainter().Draw(Frame, {Side, Side});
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

/** What the card can't do, the processor does. */
class FTrustedPainter : public FScenePainter
{
public:
	void Draw(const FSceneFrame& Frame, FDrawTexture& Target, const FPictureMood& Mood, int32 Economy) override
	{
		if (std::exchange(Generation, FGraphicsCard::GetGeneration()) != FGraphicsCard::GetGeneration())
			TakeCard();
		if (Card)
		{
			Card->Draw(Frame, Target, Mood, Economy);
			if (Card->GetFault().IsEmpty())
				return;
			GiveUpCard(Card->GetFault());
		}
		Processor.Draw(Frame, Target, Mood, Economy);
	}
	FIntPoint GetPictureSize(const FIntPoint& Screen, int32 Economy) const override
	{
		return Card ? Screen : Processor.GetPictureSize(Screen, Economy);
	}
	float GetDuration() const override { return Card ? Card->GetDuration() : Processor.GetDuration(); }

private:
	int32 Generation = 0;
	TUniquePtr<FCardScenePainter> Card;
	FProcessorScenePainter Processor;

	void TakeCard()
	{
		// What the old one made went with its card.
		Card.Release();
		if (!FGraphicsCard::IsOpen())
			return;
		FCardAnswers Answers = FCardAnswers::Ask();
		if (Answers.FindObstacle().IsEmpty())
		{
			Card.Reset(new FCardScenePainter);
			Answers.Fault = Try(*Card);
		}
		if (const FString Obstacle = Answers.FindObstacle(); !Obstacle.IsEmpty())
			GiveUpCard(Obstacle);
	}
	void GiveUpCard(const FString& Reason)
	{
		PG_LOG(LogScene, Warning, TEXT("The processor draws levels instead of the graphics card (%s): %s."),
			*FGraphicsCard::GetName(), *Reason);
		Card.Reset();
	}
};
}

FScenePainter& FScenePainter::Get()
{
	static auto& Painter = MakeForever<FTrustedPainter>();
	return Painter;
}
