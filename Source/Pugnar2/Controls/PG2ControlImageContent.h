#pragma once

#include "HUD/TWHUDImage.h"
#include "PG2ControlImageContent.generated.h"

class UPG2ControlLoadingIndicator;
class UTexture2D;

/** A picture that is loaded while the game goes on, with a circle in its place until it is there. */
UCLASS()
class UPG2ControlImageContent : public UTWHUDImage
{
	GENERATED_BODY()

public:
	static UPG2ControlImageContent* Create(UTWHUDObject* Parent, const FName& LayoutName)
	{
		return Make<UPG2ControlImageContent>(Parent, LayoutName);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName);

	bool bShowLoadingCircle = true;

	/** The path of a texture, or the name of a picture on the atlases. */
	void ShowPicture(const FString& Picture);
	/** The path of a texture. It is fitted into the image's place. */
	void SetContent(const FString& Path);
	const FString& GetContent() const { return ContentPath; }

	virtual void SetSize(const FVector2D& NewSize) override;

private:
	UPROPERTY()
	UPG2ControlLoadingIndicator* LoadingCircle;
	FString ContentPath;

	/** Some picture has come, perhaps this one. Null for one that can't be had. */
	void OnTextureArrived(UTexture2D* Texture);
	void ShowContent(UTexture2D* Texture);
	bool bWaitsForContent = false;
	bool bHasContent = false;
};
