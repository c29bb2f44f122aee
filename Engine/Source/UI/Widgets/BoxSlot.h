#pragma once

#include "UI/Widgets/AlignedSlot.h"
#include "UI/Widgets/ChildSize.h"
#include "BoxSlot.generated.h"

UCLASS(Abstract)
class UBoxSlot : public UAlignedSlot
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FSlateChildSize Size;

	const FSlateChildSize& GetSize() const { return Size; }
	UFUNCTION()
	void SetSize(FSlateChildSize InSize)
	{
		Size = InSize;
		SynchronizeProperties();
	}
};
