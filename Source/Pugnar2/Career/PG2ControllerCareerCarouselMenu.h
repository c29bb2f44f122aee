#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerCareerCarouselMenu.generated.h"

class UPG2UserWidget;
enum ECareerCarouselMenuSlotType : uint8;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnCarouselOpenChanged, bool);

/** Knows what the menu over the career map is made of, where the player left it, and who wants to see it. */
UCLASS()
class UPG2ControllerCareerCarouselMenu : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerCareerCarouselMenu();

	// clang-format off
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentCareerWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentCareerNightWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentSingleTutorialWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentTutorialsWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentTournamentWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentBoxingNightWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentLiveOpsWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentOnlineFightsWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentStarChampionshipWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UPG2UserWidget> CarouselMenuSlotContentRoadToGloryWidgetClass;
	// clang-format on

	FPG2OnCarouselOpenChanged OnOpenChanged;

	/** The first answer with a profile also settles which steps of the map's tutorial the player still needs. */
	bool IsCarouselAvailable();

	int32 GetSelectedSlot() const { return SelectedSlot; }
	void SetSelectedSlot(int32 Slot) { SelectedSlot = Slot; }
	/** Where the carousel stood when it was closed. */
	int32 GetScrollSlot() const { return ScrollSlot; }
	void SetScrollSlot(int32 Slot) { ScrollSlot = Slot; }

	bool IsCarouselOpen() const { return bOpen; }
	void SetCarouselOpen(bool bNewOpen);
	/** The map shows the carousel when it next comes up. */
	bool IsOpenRequested() const { return bOpenRequested; }
	void SetOpenRequested(bool bRequested) { bOpenRequested = bRequested; }

	/** The mode that has opened and that the player doesn't know yet; ECCMST_EMPTY without one. */
	ECareerCarouselMenuSlotType GetTaughtMode() const;

private:
	int32 SelectedSlot = 0;
	int32 ScrollSlot = 0;
	bool bOpen = false;
	bool bOpenRequested = false;
	bool bAvailabilityChecked = false;

	void SettleMapTutorial(bool bAvailable);
};
