#pragma once

#include "MenuHUD/PG2VisitedPanel.h"
#include "PG2PanelVip.generated.h"

class UPG2ControlFillBar;
class UPG2FrameCustomization;
class UPG2VipManager;

/** How far the player has come in the club of the best customers, what its levels bring, and its clothes. */
UCLASS()
class UPG2PanelVip : public UPG2VisitedPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override { ShowPage(!Clothes.IsEmpty()); }
	virtual void OnProfileChanged() override;

private:
	/** Made anew each time: points, levels and adverts change elsewhere. */
	UPROPERTY()
	UTWHUDObject* Page;
	UPROPERTY()
	UTWHUDObject* StatusTile;
	UPROPERTY()
	TArray<UPG2FrameCustomization*> Clothes;
	int32 ShownPoints = 0;
	bool bAdvertsShown = false;

	const UPG2VipManager& GetVips() const;
	/** On its right side stand the clothes or the levels. */
	void ShowPage(bool bClothes);
	void ShowStatus();
	void ShowProgress();
	/** How near the next level is. */
	UPG2ControlFillBar* MakeProgressBar(UTWHUDObject* Parent) const;
	/** The end of them, that is. */
	bool AreAdvertsOffered() const;
	void ShowAdverts();
	void ShowLevels();
	void ShowWayUp(UTWHUDObject* Parent) const;
	void ShowClothes();
	void ReleaseClothes();
	void Wear(UPG2FrameCustomization* Tile);
	void Improve(UPG2FrameCustomization* Tile);
	void RefreshClothes();
	void ShowAvatar(UTWHUDObject* Parent, const TCHAR* Area, int32 Level) const;
	/** The text at the left of its tile, and what can be done about it at the right. */
	void MakeRow(const UTWHUDObject& Tile, UTWHUDObject& Text, const TCHAR* ButtonArea, const FString& Caption,
		const TFunction<void()>& Action);
	/** Level 0 is for whoever isn't one yet. */
	static FString GetLevelName(int32 Level);
};
