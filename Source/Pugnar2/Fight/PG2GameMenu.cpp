#include "Fight/PG2GameMenu.h"

#include "Boxer/PG2BoxerFight.h"

void APG2GameMenu::SetBoxersToFight(APG2BoxerFight* FirstBoxer, APG2BoxerFight* SecondBoxer)
{
	Boxer1 = FirstBoxer;
	Boxer2 = SecondBoxer;
	if (FirstBoxer)
		FirstBoxer->SetOpponent(SecondBoxer, 1);
	if (SecondBoxer)
		SecondBoxer->SetOpponent(FirstBoxer, -1);
}

void APG2GameMenu::GetBoxers(APG2BoxerFight*& OutFirst, APG2BoxerFight*& OutSecond) const
{
	OutFirst = Boxer1;
	OutSecond = Boxer2;
}
