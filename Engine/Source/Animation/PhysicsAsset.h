#pragma once

#include "Object/Object.h"
#include "PhysicsAsset.generated.h"

/** Names a way in which a body reacts to forces; nothing here simulates it. Comes from `Name.physics.json`. */
UCLASS()
class UPhysicsAsset : public UObject
{
	GENERATED_BODY()
};
