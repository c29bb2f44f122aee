#pragma once

#include "Customization/PG2RenderIconTask.h"
#include "HUD/TWHUDMaterialImage.h"
#include "PG2ControlImage3d.generated.h"

class APG2HUD;
class APG2RenderIconManager;
class UCacheTextureContainer;
class UPG2ControlLoadingIndicator;
enum class EPG2AssetStatus : uint8;
struct FCustomizable;

/** There is a picture now, or no longer. */
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnImageReady, bool);

/**
 * Shows items of the catalogue as they are, in their colours. The picture is taken once and kept for all who show the
 * same; until it is there a circle turns.
 */
UCLASS()
class UPG2ControlImage3d : public UTWHUDMaterialImage
{
	GENERATED_BODY()

public:
	static UPG2ControlImage3d* Create(UTWHUDObject* Parent, const FName& LayoutName = NAME_None)
	{
		return Make<UPG2ControlImage3d>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName = NAME_None);
	/** For widgets, which show its picture themselves. */
	static UPG2ControlImage3d* CreateUnseen(const APG2HUD& HUD);

	FPG2OnImageReady OnImageReady;

	/** The extra key tells pictures apart that show the same items in different ways. */
	virtual void SetItem(const FCustomizable* Item, int32 Priority = 0, const FString& ExtraKey = FString(),
		const FPG2RenderIconCustomParameters* Appearance = nullptr)
	{
		SetItems(
			Item ? TArray<const FCustomizable*>{Item} : TArray<const FCustomizable*>(), Priority, ExtraKey, Appearance);
	}
	/** Items that are shown together. */
	virtual void SetItems(const TArray<const FCustomizable*>& NewItems, int32 Priority = 0,
		const FString& ExtraKey = FString(), const FPG2RenderIconCustomParameters* Appearance = nullptr);
	/** The screen has closed. The next item begins anew. */
	void ReleaseScene();
	/** There won't be a picture. */
	virtual void RenderTargetCancelled();

	bool HasImage() const { return IconTexture != nullptr; }
	UTexture2D* GetIconTexture() const { return IconTexture; }
	bool IsCancelled() const { return bCancelled; }

	virtual void SetSize(const FVector2D& NewSize) override;
	virtual void SetActive(bool bNewActive) override;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	UPROPERTY()
	UPG2ControlLoadingIndicator* LoadingIndicator;
	/** What shines around a precious item. */
	UPROPERTY()
	UTWHUDMaterialImage* BackImage;
	UPROPERTY()
	UTWHUDMaterialImage* FrontImage;
	UPROPERTY()
	UTexture2D* IconTexture;
	UPROPERTY()
	UCacheTextureContainer* CachedTexture;

	/** Those of the catalogue live as long as the game. */
	TArray<const FCustomizable*> Items;
	FPG2RenderIconCustomParameters Appearance;
	FString ExtraKey;
	int32 Priority = 0;
	bool bCancelled = true;
	/** Loads of older items are of no use any more. */
	int32 LoadNumber = 0;

	APG2RenderIconManager* GetIconManager() const;
	bool HasEffect() const;
	void ShowEffect();
	void LoadItemAssets();
	void BuildIcon(UPG2ContentLoaderPackage* Package);
	FString MakeCacheKey() const;
	int32 ComputeLooksHash() const;
	FVector2D GetPictureSize() const;
	void CreateIcon(UPG2ContentLoaderPackage* Package);
	void SetCachedTexture(UCacheTextureContainer* Container);
	void OnCacheReady(UTexture2D* Texture);
	void ShowLoading(bool bLoading);
};
