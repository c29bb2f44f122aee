#pragma once

#include "HUD/TWHUDButton.h"
#include "PG2ControlButtonDiamond.generated.h"

class UTWHUDImage;
class UTWHUDTextBox;

/** A button of three pictures with a shadow, as long as it needs to be. */
UCLASS()
class UPG2ControlButtonDiamond : public UTWHUDButton
{
	GENERATED_BODY()

public:
	/** The pictures of the left end, the middle and the right end; -1 for the usual ones. */
	static UPG2ControlButtonDiamond* Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& CaptionText,
		int32 LeftIndex = INDEX_NONE, int32 MiddleIndex = INDEX_NONE, int32 RightIndex = INDEX_NONE)
	{
		return Make<UPG2ControlButtonDiamond>(Parent, LayoutName, CaptionText, LeftIndex, MiddleIndex, RightIndex);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText, int32 LeftIndex,
		int32 MiddleIndex, int32 RightIndex);

	UPROPERTY()
	UTWHUDTextBox* Caption;

	void SetFaceColor(const FLinearColor& Color);

	virtual void SetSize(const FVector2D& NewSize) override;

private:
	/** Three for the shadow, three in front of them. */
	UPROPERTY()
	TArray<UTWHUDImage*> Pieces;

	void PlacePieces();
};
