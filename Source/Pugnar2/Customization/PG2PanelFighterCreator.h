#pragma once

#include "Customization/PG2FighterCreatorPage.h"
#include "PG2PanelFighterCreator.generated.h"

class UPG2PanelFighterCreatorBody;
class UPG2PanelFighterCreatorCustomization;
class UPG2PanelFighterCreatorFace;
class UPG2PanelFighterCreatorNavigation;
class UPG2PanelFighterCreatorPersonals;
class UPG2PanelFighterCreatorSpecializationCategories;
enum class ECustomizableAppearanceType : uint8;

/**
 * Leads a new player through the steps that make his fighter. The settings say which there are: steps that belong
 * together share a tab.
 */
UCLASS()
class UPG2PanelFighterCreator : public UPG2FighterCreatorPage
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2PanelFighterCreatorNavigation* NavigationPanel;
	UPROPERTY() UPG2PanelFighterCreatorBody* BodyPanel;
	UPROPERTY() UPG2PanelFighterCreatorFace* FacePanel;
	UPROPERTY() UPG2PanelFighterCreatorCustomization* CustomizationPanel;
	UPROPERTY() UPG2PanelFighterCreatorPersonals* PersonalsPanel;
	UPROPERTY() UPG2PanelFighterCreatorSpecializationCategories* SpecializationPanel;
	// clang-format on

	/** Back from the first step. */
	FSimpleDelegate OnLeft;

	virtual void Build() override;

	/** The boxer is seen as he is made, whatever the player has bought meanwhile. */
	void SetEarlierItemsAside();
	void ShowSectionGroup(int32 Group);
	void ShowLastSection() { ShowSection(SectionPages.Num() - 1); }
	void RandomizeEverything();
	/** With the flag, the fighter is ready as soon as he has a name. */
	void ShowNamePopup(bool bFinishes = false);
	void HandleFinish();
	/** The player begins with another boxer. */
	void ForgetChoices() { bNameAccepted = bRandom = false; }

private:
	/** In the order of the walk. */
	UPROPERTY()
	TArray<UPG2FighterCreatorPage*> SectionPages;
	/** The tab of each. */
	TArray<int32> SectionGroups;
	int32 CurrentIndex = 0;
	bool bNameAccepted = false;
	/** He took the boxer that he was given. */
	bool bRandom = false;
	bool bEndReported = false;
	/** What he had before he had a boxer. In the end he wears it again. */
	TMap<ECustomizableAppearanceType, FString> EarlierItems;

	void ReadSectionPlan();
	UPG2FighterCreatorPage* FindPage(const FString& Entry) const;
	void ShowSection(int32 Index);
	void OnNextPressed();
	void OnBackPressed();
	void RandomizeSection();
	void OnNamePopupAccepted(bool bFinishes);
	void ShowRewardPopup();
	/** What the player made of a step. */
	void ReportSection(const UPG2FighterCreatorPage* Page) const;
	/** The fighter is made. */
	void ReportEnd();
	void OnRewardPopupClosed();
	void GrantSkills();
};
