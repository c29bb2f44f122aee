#include "World/TargetPoint.h"

#include "World/SceneComponent.h"

ATargetPoint::ATargetPoint()
{
	RootComponent = CreateDefaultSubobject<USceneComponent>(TEXT("Place"));
}
