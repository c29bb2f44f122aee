#pragma once

#include "HUD/TWHUDObject.h"
#include "Items/PG2Customizable.h"
#include "PG2ControlSkinDescription.generated.h"

class APG2HUD;
class UPG2FighterProfile;
class UTWHUDTextBox;
enum class ECurrencyType : uint8;

/** One boxer whose looks the player can take on, or the player's own fighter as he is. */
UCLASS()
class UPG2ControlSkinDescription : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** Without a skin it is the fighter himself. */
	static UPG2ControlSkinDescription* Create(
		UTWHUDObject* Parent, const FCustomizable* NewSkin, const FVector2D& CardSize)
	{
		return Make<UPG2ControlSkinDescription>(Parent, NewSkin, CardSize);
	}
	void Init(UTWHUDObject* NewParent, const FCustomizable* NewSkin, const FVector2D& CardSize);

	FString GetNameText() const;
	/** In coins or diamonds; nothing for who only costs contracts. */
	FCustomizable::FPrice GetPrice() const;
	FCustomizable::FPrice GetContractPrice() const;
	bool IsOwned() const;
	bool IsEquipped() const;
	const FCustomizable* GetSkin() const { return Skin; }

	/** False, and nothing changes, when the player can't pay. */
	bool BuySkin(bool bWithContracts);
	void EquipSkin(bool bSaveToServer);
	/** In cards, from the middle of the row. Others stand back. */
	void SetCarouselOffset(float Offset);
	/** Somebody shows what the fighter would look like. What belongs to the skin comes with it. */
	void DressModel(UPG2FighterProfile& Model) const;

	virtual void Tick(float DeltaSeconds) override;

private:
	/** What a buyer gets. */
	UPROPERTY()
	UTWHUDObject* DescriptionGroup;
	UPROPERTY()
	UTWHUDTextBox* XpLine;

	const FCustomizable* Skin = nullptr;
	/** Runs down after the purchase. */
	float XpValue = 0.0f;
	int32 LastShownXp = INDEX_NONE;

	APG2HUD* GetHUD() const;
	UPG2FighterProfile* GetFighter() const;
	/** He and his clothes. */
	TArray<const FCustomizable*> GetThings() const;
	void MakeDescription();
	static UTWHUDObject* MakeBox(UTWHUDObject* Parent);
	void MakeColumn(UTWHUDObject& NameBox, const UTWHUDTextBox& Name);
	void MakeFrame();
	FString GetAbility() const;
	/** One for each statistic that grows. */
	TArray<FString> GetBonuses() const;
};
