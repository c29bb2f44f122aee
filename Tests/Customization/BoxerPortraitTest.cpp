#include "Career/CareerMapFixture.h"
#include "EventScreens/PG2BoxingNightMenuOpponentElement.h"
#include "UMG/Common/PG2Image.h"

TEST(BoxerPortrait, StaysWhenItWasThereBeforeItsCardCameToTheScreen)
{
	FCareerMapFixture Game;
	const FEventOpponent& Boxer = Game.Career->GetStageData(0, 0, 0).Opponents[0];
	const auto ShowCard = [&]
	{
		auto* Card = CreateWidget<UPG2BoxingNightMenuOpponentElement>(
			Game.GameInstance, UPG2BoxingNightMenuOpponentElement::StaticClass());
		Card->SetOpponent(Boxer, 0, 0);
		Card->AddToViewport();
		Game.Run(1.0f);
		return Card->ImageBoxerRef->Brush;
	};
	const FSlateBrush First = ShowCard(), Second = ShowCard();
	ASSERT_TRUE(First.ResourceObject);
	EXPECT_EQ(Second.ResourceObject, First.ResourceObject);
	EXPECT_EQ(Second.DrawAs, ESlateBrushDrawType::Image);
}
