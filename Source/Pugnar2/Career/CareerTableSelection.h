#pragma once

#include "Career/PG2NewCareer.h"

/** Looks at the career of the day or at that of the night, and puts the selected one back at the end of its scope. */
class FCareerTableSelection : FNoncopyable
{
public:
	FCareerTableSelection(UPG2NewCareer& InCareer, bool bNight) : Career(InCareer), bWasNight(Career.IsSecondTableActive())
	{
		Career.SetSecondTable(bNight);
	}
	~FCareerTableSelection() { Career.SetSecondTable(bWasNight); }

private:
	UPG2NewCareer& Career;
	const bool bWasNight;
};
