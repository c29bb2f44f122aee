#include "World/SceneCaptureComponent2D.h"

#include "Scene/SceneView.h"
#include "World/Actor.h"
#include "World/PrimitiveComponent.h"

void USceneCaptureComponent2D::CaptureScene()
{
	FSceneView::Capture(*this);
}

bool USceneCaptureComponent2D::Shows(const USceneComponent& Component) const
{
	if (ShowOnlyActors.IsEmpty() && ShowOnlyComponents.IsEmpty())
		return true;
	return ShowOnlyActors.ContainsByPredicate([&](const AActor* Actor) { return Actor == Component.GetOwner(); })
		|| ShowOnlyComponents.ContainsByPredicate([&](const UPrimitiveComponent* Own) { return Own == &Component; });
}
