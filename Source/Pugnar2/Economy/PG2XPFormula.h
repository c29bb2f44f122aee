#pragma once

#include "CoreMinimal.h"

/** What a single level takes, as a formula: A × L^B + C, or A × B^L + C. */
struct FPG2XPFormula
{
	float A = 0.0f;
	float B = 0.0f;
	float C = 0.0f;
	bool IsPower = false;

	double GetValue(int32 Level) const;
};

struct FPG2XPFormulaRange : FPG2XPFormula
{
	int32 From = 0;
	int32 To = 0;

	FPG2XPFormulaRange() = default;
	FPG2XPFormulaRange(int32 InFrom, int32 InTo, const FPG2XPFormula& Formula)
		: FPG2XPFormula(Formula), From(InFrom), To(InTo)
	{
	}

	/**
	 * Puts the ranges in order and fills the levels between them by the default. Behind the last one its own formula
	 * goes on to the last level.
	 */
	static void Complete(TArray<FPG2XPFormulaRange>& Ranges, const FPG2XPFormula& Default, int32 LastLevel);
};
