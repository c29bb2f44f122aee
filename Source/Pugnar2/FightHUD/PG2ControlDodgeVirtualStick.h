#pragma once

#include "Controls/PG2ControlVirtualStick.h"
#include "PG2ControlDodgeVirtualStick.generated.h"

/** A button that becomes a stick when it is held. */
UCLASS()
class UPG2ControlDodgeVirtualStick : public UPG2ControlVirtualStick
{
	GENERATED_BODY()

public:
	static UPG2ControlDodgeVirtualStick* Create(UTWHUDObject* Parent, const FName& LayoutName)
	{
		return Make<UPG2ControlDodgeVirtualStick>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName);

	/** Once a touch. */
	FVirtualStickEvent OnDodgeHold;

	virtual void Tick(float DeltaSeconds) override;
	virtual void OnTouchHeld(const FFocusHandle& Touch) override;
	virtual void OnTouchEnded(const FFocusHandle& Touch) override;

private:
	UPROPERTY()
	UTWHUDImage* DodgeIcon;
	bool bHeld = false;

	void SetHeld(bool bNewHeld);
	/** Shows that there is a stick now. */
	void GrowRings();
};
