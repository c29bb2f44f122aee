#pragma once

#include "Animation/AnimSequenceBase.h"
#include "AnimMontage.generated.h"

USTRUCT()
struct FCompositeSection
{
	GENERATED_BODY()

	UPROPERTY()
	FName Name;
	/** Seconds from the start of the montage. The section ends where the next one begins. */
	UPROPERTY()
	float Time = 0.0f;
	/** Where it goes on: at the next section unless it names another one, which may be itself. */
	UPROPERTY()
	FName Next;
	/** The montage ends with this section. */
	UPROPERTY()
	bool bLast = false;
};

/** An animation that code starts and stops, on top of what a character does by itself. */
UCLASS()
class UAnimMontage : public UAnimSequenceBase
{
	GENERATED_BODY()

public:
	/** In the order of their times. */
	UPROPERTY()
	TArray<FCompositeSection> Sections;
	/** Seconds. */
	UPROPERTY()
	float BlendInTime = 0.15f;
	UPROPERTY()
	float BlendOutTime = 0.25f;
	/** How often it plays when it loops; 0 is for ever. */
	UPROPERTY()
	int32 LoopCount = 0;

	/** INDEX_NONE for an unknown one. */
	int32 GetSectionIndex(const FName& SectionName) const;
	int32 GetSectionIndexAt(float Time) const;
	float GetSectionEnd(int32 SectionIndex) const;
};
