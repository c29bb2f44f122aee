#pragma once

#include "Popups/PG2ComposedPopup.h"
#include "PG2PopupUpdateReward.generated.h"

/** Promises coins and diamonds for a newer version of the game, and gives them once it is installed. */
UCLASS()
class UPG2PopupUpdateReward : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	/** False when there is nothing to promise or to give. */
	static bool OpenIfDue(APG2HUD& HUD);

	/** Not active when there is nothing to show. */
	void Init(UTWHUDObject* NewParent);
	virtual void OnCloseRequested() override;

private:
	enum class EState : uint8
	{
		Nothing,
		Offer,
		Claim
	};

	EState State = EState::Nothing;
	int32 SCReward = 0;
	int32 HCReward = 0;
	FString TargetVersion;

	EState FindState() const;
	void BuildOffer(UTWHUDObject* Frame);
	void BuildClaim(UTWHUDObject* Frame);
	/** A reward between leaves of gold, with light behind it. */
	void MakeLaurel(UTWHUDObject* Frame, const TCHAR* Left, const TCHAR* Right, const TCHAR* Glow) const;
	void OnUpdateClicked();
	void OnClaimClicked();
	void CloseWithDecision(const TCHAR* Decision);
};
