#pragma once

#include "Fight/PG2GameMode.h"
#include "PG2GameMenu.generated.h"

/** A level that is a menu. The HUD treats fingers as menus do. Boxers may fight in its background. */
UCLASS()
class APG2GameMenu : public APG2GameMode
{
	GENERATED_BODY()

public:
	UFUNCTION(BlueprintPure)
	bool IsFightPossible() const { return Boxer1 && Boxer2; }
	UFUNCTION(BlueprintCallable)
	void SetBoxersToFight(APG2BoxerFight* FirstBoxer, APG2BoxerFight* SecondBoxer);

protected:
	virtual void GetBoxers(APG2BoxerFight*& OutFirst, APG2BoxerFight*& OutSecond) const override;

private:
	UPROPERTY()
	APG2BoxerFight* Boxer1;
	UPROPERTY()
	APG2BoxerFight* Boxer2;
};
