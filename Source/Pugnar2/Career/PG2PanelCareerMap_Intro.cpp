#include "Career/PG2PanelCareerMap.h"

#include "Career/PG2ControllerCareer.h"
#include "Controls/PG2ControlTutorialText.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "Offers/OfferTriggers.h"

namespace
{
// Seconds.
constexpr float Approach = 0.7f;
constexpr float StageToStage = 0.75f;
/** How much nearer the map is while the view flies. */
constexpr float FlightZoom = 1.5f;

float Ease(float Part)
{
	return 0.5f - 0.5f * FMath::Cos(PI * FMath::Clamp(Part, 0.0f, 1.0f));
}

/** A smooth curve through all places; the position counts them from 0. */
FVector2D FollowPlaces(const TArray<FVector2D>& Places, float Position)
{
	const int32 Index = FMath::Clamp(FMath::FloorToInt(Position), 0, Places.Num() - 1);
	const auto Get = [&](int32 Number) { return Places[FMath::Clamp(Number, 0, Places.Num() - 1)]; };
	const FVector2D A = Get(Index - 1), B = Get(Index), C = Get(Index + 1), D = Get(Index + 2);
	const float T = Position - static_cast<float>(Index);
	return 0.5f
		* (2.0f * B + (C - A) * T + (2.0f * A - 5.0f * B + 4.0f * C - D) * (T * T)
			+ (3.0f * B - A - 3.0f * C + D) * (T * T * T));
}
}

void UPG2PanelCareerMap::SelectIntroChapter(int32 Chapter)
{
	IntroStages.Empty();
	for (int32 Stage = ControllerCareer->GetStageCount(Chapter, true) - 1; Stage >= 0; --Stage)
	{
		if (!ControllerCareer->GetStageInfo(Chapter, Stage).IsSideEvent())
			IntroStages.Add(GetStageFocusPoint(Chapter, Stage));
	}
	if (IntroStages.IsEmpty())
		return EndIntro();
	IntroTime = 0.0f;
	bBusy = true;
	IntroTextFrame->SetActive(true);
	Owner->RemoveRootFromNavigation();
	Owner->AddToNavigation(IntroTextFrame);
	ShowTutorialText(TEXT("NEWCAREER_TUTORIAL_MAP_TARGET"), false);
}

void UPG2PanelCareerMap::UpdateIntro(float DeltaSeconds)
{
	if (IntroTime < 0.0f)
		return;
	IntroTime += DeltaSeconds;
	const float Flight = StageToStage * static_cast<float>(IntroStages.Num() - 1);
	if (IntroTime >= Approach + Flight + Approach)
		return EndIntro();

	const float Nearness = Ease(IntroTime / Approach) - Ease((IntroTime - Approach - Flight) / Approach);
	const float Position =
		Ease((IntroTime - Approach) / FMath::Max(Flight, 0.1f)) * static_cast<float>(IntroStages.Num() - 1);
	MapTranslate = FMath::Lerp(GetChapterPlace(CurrentChapter), FollowPlaces(IntroStages, Position), Nearness);
	MapViewScale = GetChapterScale(CurrentChapter) * FMath::Lerp(1.0f, FlightZoom, Nearness);
	ChapterTitle.Shadow->Alpha = 1.0f - Nearness;
	StageIconScale = FMath::Lerp(1.0f, FlightZoom, 0.5f * Nearness);
}

void UPG2PanelCareerMap::EndIntro()
{
	IntroTime = -1.0f;
	IntroTextFrame->SetActive(false);
	bBusy = false;
	SetZoomProgress(1.0f);
	ShowPlacedOffer(TEXT("CareerMapTutorialOffer"), EOfferTrigger::CareerMapTutorial);
	ShowBeforeFirstStageStep();
}
