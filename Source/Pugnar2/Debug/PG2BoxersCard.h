#pragma once

#include "HUD/TWHUD.h"
#include "PG2BoxersCard.generated.h"

class APG2RenderIconManager;
struct FEventOpponent;

/**
 * Boxers in rows, as the player meets them: to see whether two of them look alike, and how clothes sit.
 *
 *	./play --map Boxers
 */
UCLASS()
class APG2BoxersCard : public ATWHUD
{
	GENERATED_BODY()

public:
	/** One after the other, as in the career. Continents count from 1, boxers from 0. */
	UFUNCTION(Exec)
	void ShowOpponents(bool bNight, int32 Continent, int32 First);
	/** One man with each thing whose name begins like this: "body", "glo_rar", "hair". */
	UFUNCTION(Exec)
	void ShowItems(int32 First, const FString& Beginning);

	/** Boxers whose picture hasn't been taken yet. */
	UPROPERTY()
	int32 Missing = 0;

protected:
	virtual void InitHUD() override;
	virtual bool IsMenuShown() const override { return true; }

private:
	UPROPERTY()
	APG2RenderIconManager* Photographer;
	UPROPERTY()
	UTWHUDObject* Sheet;

	void Show(const TArray<FEventOpponent>& Models, int32 First);
	void AddBoxer(const FEventOpponent& Model, int32 Index);
};
