#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ComboPopup.generated.h"

class UTWHUDTextBox;

/** How often a boxer has hit in a row, in large digits that jump with each hit, and beside them what it cost the other.
 */
UCLASS()
class UPG2ComboPopup : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** The opponent's is seen in a mirror. */
	static UPG2ComboPopup* Create(UTWHUDObject* Parent, const FVector2D& Place, const FVector2D& Room, bool bMirrored);

	void Show(int32 Hits, float Damage);
	/** Another one takes its place. */
	void Leave();
	void Hide();
	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UTWHUDTextBox* HitsText;
	UPROPERTY()
	UTWHUDTextBox* ComboText;
	UPROPERTY()
	UTWHUDTextBox* DamageText;

	FVector2D Home;
	float Age = 0.0f;
	float TimeLeft = 0.0f;
	bool bLeaves = false;
};
