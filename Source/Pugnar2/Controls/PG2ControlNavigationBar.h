#pragma once

#include "Core/Set.h"
#include "HUD/TWHUDObject.h"
#include "PG2ControlNavigationBar.generated.h"

class UPG2ControlButtonRhomboid;
class UTWHUDButton;
class UTWHUDImage;

DECLARE_MULTICAST_DELEGATE_OneParam(FNavigationTabChanged, FName);

/** The tabs at the top of a screen. A tab is known by its caption. */
UCLASS()
class UPG2ControlNavigationBar : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Empty captions make no tab. The tabs' places come from the areas for three or for four tabs. */
	static UPG2ControlNavigationBar* Create(UTWHUDObject* Parent, const FString& Caption1, const FString& Caption2,
		const FString& Caption3 = FString(), const FString& Caption4 = FString())
	{
		return Make<UPG2ControlNavigationBar>(Parent, TArray<FString>{Caption1, Caption2, Caption3, Caption4});
	}
	void Init(UTWHUDObject* NewParent, const TArray<FString>& Captions);

	/** The player has chosen another tab. Comes before that one is selected. */
	FNavigationTabChanged OnTabChanged;

	void Select(const FName& Tab);
	/** A mark on a tab that has something new. */
	void SetNotification(const FName& Tab, bool bShown);
	void SetTabEnabled(const FName& Tab, bool bEnabled);
	/** Null for an unknown tab. */
	UPG2ControlButtonRhomboid* FindButton(const FName& Tab) const;

private:
	/** Named like their tabs. */
	UPROPERTY()
	TArray<UPG2ControlButtonRhomboid*> Buttons;
	UPROPERTY()
	TArray<UTWHUDImage*> Notifications;
	TSet<FName> DisabledTabs;
	FName Selected;

	void AddTab(const FString& Caption, const FName& AreaName);
	/** Right behind the caption. */
	void PlaceNotification(int32 Index);
	void OnTabClicked(UTWHUDButton* Button);
	void UpdateTabs();
};
