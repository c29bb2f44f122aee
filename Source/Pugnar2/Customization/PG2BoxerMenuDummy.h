#pragma once

#include "Animation/SkeletalMeshComponent.h"
#include "Menu/PG2BoxerMenu.h"
#include "PG2BoxerMenuDummy.generated.h"

/** Wears items so that the player can see them. */
UCLASS()
class APG2BoxerMenuDummy : public APG2BoxerMenu
{
	GENERATED_BODY()

public:
	APG2BoxerMenuDummy() { MenuBoxerType = EMenuBoxerType::EMBT_Still; }

	/** He rests while nobody looks. */
	void SetShown(bool bShown)
	{
		// When he comes, he stands as he shall at once.
		if (Mesh && bShown && IsHidden())
			Mesh->TickComponent(0.0f);
		SetActorHiddenInGame(!bShown);
		SetActorTickEnabled(bShown);
		if (Mesh)
			Mesh->SetComponentTickEnabled(bShown);
	}
};
