#pragma once

#include "EventScreens/PG2PopupBoxingNightFrame.h"
#include "PG2PopupBoxingNight.generated.h"

enum class ECurrencyType : uint8;

/** After a defeat in a boxing night: for a few seconds, and a price, the run may go on with the same fight. */
UCLASS()
class UPG2PopupBoxingNight : public UPG2PopupBoxingNightFrame
{
	GENERATED_BODY()

public:
	static UPG2PopupBoxingNight* Create(UTWHUDObject* Parent) { return Make<UPG2PopupBoxingNight>(Parent); }
	void Init(UTWHUDObject* NewParent);

	virtual void OnShow() override;
	virtual void OnCloseRequested() override { Exit(); }
	virtual void OnProfileReplaced() override;
	virtual void Tick(float DeltaSeconds) override;

	void PrizeClicked();
	/** Gives the night up. */
	void Exit();

private:
	UPROPERTY()
	UTWHUDTextBox* CounterText;
	float SecondsLeft = 0.0f;
	int32 Price = 0;
	ECurrencyType PriceCurrency;

	bool bVideoRuns = false;

	void ReadPrice();
	void WatchVideo();
	void GoOn();
	void Leave();
	void ShowCounter();
	void LogDecision(const TCHAR* Decision) const;
};
