#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlFlags.generated.h"

class UPG2ControlFlags;
class UPG2ControlRectangle;
class UPG2ControlScrollDots;
class UTWHUDButton;
class UTWHUDImage;
struct FPG2Country;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnFlagChanged, UPG2ControlFlags*);

/** The flags of all countries, some to a page. Arrows, dots and swipes turn the pages. */
UCLASS()
class UPG2ControlFlags : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlFlags* Create(UTWHUDObject* Parent, const FName& LayoutName)
	{
		return Make<UPG2ControlFlags>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName);

	/** The player has chosen. */
	FPG2OnFlagChanged OnFlagChanged;

	/** By the button on which the flag is shown. */
	void SelectFlag(UTWHUDButton* Button);
	/** Tells nobody. False for an unknown country. */
	bool SelectCountry(const FString& Code);
	void ShowPage(int32 Page);
	void TurnPage(int32 Pages);
	const FString& GetSelectedCode() const { return SelectedCode; }
	/** Above the flags, for signing in. It was decided when they were made. */
	bool HasRoomAbove() const { return FlagsPerPage < MostFlags; }
	/** Null for a slot that the page doesn't need. */
	UTWHUDButton* FindButton(const FString& Code) const;

	virtual UTWHUDObject* FindTouchTarget(const FVector2D& Point) override;
	virtual void OnTouchBegan(const FFocusHandle& Touch) override;
	virtual void OnTouchEnded(const FFocusHandle& Touch) override;

private:
	UPROPERTY()
	TArray<UTWHUDButton*> Buttons;
	UPROPERTY()
	TArray<UTWHUDImage*> FlagImages;
	UPROPERTY()
	UPG2ControlRectangle* SelectionMarker;
	UPROPERTY()
	UPG2ControlScrollDots* PageDots;
	/** What lies under the finger. */
	UPROPERTY()
	UTWHUDObject* TouchedChild;

	static constexpr int32 MostFlags = 20;
	int32 FlagsPerPage = MostFlags;
	int32 PageCount = 3;
	int32 CurrentPage = 0;
	FString SelectedCode;

	void MakeSlots();
	void MakeArrow(const FName& Area, bool bNext);
	void UpdateMarker();
	const FPG2Country* GetCountry(int32 Slot) const;
};
