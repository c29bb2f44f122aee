#pragma once

#include "MenuHUD/PG2VisitedPanel.h"
#include "PG2PanelSpecialOffer.generated.h"

struct FStoreItemData;

/** What is special today: one item at a price of its own, and beside it a pack of each kind. */
UCLASS()
class UPG2PanelSpecialOffer : public UPG2VisitedPanel
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void OnShow() override;
	/** From the packs to the offers, and from there to where the player came from. */
	virtual void HandleBack() override;
	virtual void OnProfileReplaced() override { Refresh(); }
	/** All packs whose contents nobody knows, instead of one of each kind. */
	void ShowRandomPacks();

protected:
	/** Not to the cards of a pack, which were opened from here. */
	virtual bool LeadsBackTo(const UTWHUDObject& Panel) const override;

private:
	/** Made anew each time: what is bought is no longer offered. */
	UPROPERTY()
	UTWHUDObject* Page;
	bool bRandomPacks = false;

	void Refresh();
	void ShowVip();
	void ShowTiles();
	/** What is on a tile has its places on the first one. */
	void MoveToPlace(UTWHUDObject* Tile, int32 Index) const;
	/** The button leads to more of the same. */
	UTWHUDObject* MakeTile(const FString& Title, const FString& Text, const TFunction<void()>& More);
	UTWHUDObject* MakeMoneyTile(int32 Type, int32 Shown);
	/** What it cost before, and why it is a good choice. */
	void ShowBargain(UTWHUDObject* Tile, const FStoreItemData& Pack) const;
	UTWHUDObject* MakeRandomTile(const FStoreItemData& Pack, const TFunction<void()>& More);
};
