#include "Scene/ScenePainter.h"

#include "Platform/GraphicsCard.h"
#include "Scene/CardScenePainter.h"
#include "Scene/SceneRenderer.h"

FScenePainter& FScenePainter::Get()
{
	static FScenePainter& Painter = FGraphicsCard::IsMissingForWindow()
		? *static_cast<FScenePainter*>(new FSceneRenderer)
		: *static_cast<FScenePainter*>(new FCardScenePainter);
	return Painter;
}
