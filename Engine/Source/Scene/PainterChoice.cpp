#include "Scene/PainterChoice.h"

#include "Scene/CardScenePainter.h"
#include "Scene/SceneShaders.h"

FString FCardAnswers::FindObstacle() const
{
	if (BlockStep > FCardScenePainter::BlockStep || LargestBlock < FCardScenePainter::BlockSize)
		return TEXT("it takes too few numbers at once");
	if (LargestTexture < FCardScenePainter::ShadowSide || MostLayers < SceneShaders::MostShadows)
		return TEXT("its textures are too small");
	return Fault;
}

FPainterChoice::FPainterChoice(EScenePainter Wanted, bool bSomebodyWaits, const FCardAnswers& Answers)
{
	if (Wanted == EScenePainter::Processor)
		bCard = false;
	else if (Wanted == EScenePainter::Best && bSomebodyWaits && Answers.bIsProcessor)
		bCard = false;
	else
		Reason = Answers.FindObstacle();
	bCard = bCard && Reason.IsEmpty();
}
