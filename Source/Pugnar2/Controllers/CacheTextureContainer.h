#pragma once

#include "CoreMinimal.h"
#include "CacheTextureContainer.generated.h"

class FArchive;
class UTexture2D;
class UTextureRenderTarget2D;
struct FPicture;

DECLARE_MULTICAST_DELEGATE_OneParam(FOnCacheTextureChanged, UTexture2D*);

/**
 * A picture that was drawn from a scene once and is kept in a file for later runs. All who show the same one share its
 * container. Whoever draws it knows from the two stamps whether it is still what they would draw.
 */
UCLASS()
class UCacheTextureContainer : public UObject
{
	GENERATED_BODY()

public:
	static UCacheTextureContainer* GetOrCreate(const FString& Name, const FString& Group = TEXT("Default"));

	void LoadIfNeeded();
	bool LoadFromDisk();

	void SetSourceStamp(int64 Value, bool bMarkDirty);
	void SetParamsHash(int32 Value, bool bMarkDirty);
	/** A status of 0 means that everything was there to be drawn. */
	void OnRenderFinished(int32 Status, UTextureRenderTarget2D* RenderTarget);
	void SetTexture(UTexture2D* NewTexture, int64 Stamp, int32 Params, bool bSave);

	/** Called now, too, when there is a texture and the caller wants it. */
	void AddListener(const FOnCacheTextureChanged::FDelegate& Listener, bool bCallNow);
	void RemoveListener(const UObject* Listener) { OnTextureChanged.RemoveAll(Listener); }

	UTexture2D* GetTexture() const { return Texture; }
	int64 GetSourceStamp() const { return SourceStamp; }
	int32 GetParamsHash() const { return ParamsHash; }
	FIntPoint GetSize() const { return {SizeX, SizeY}; }
	bool IsOnDisk() const { return bOnDisk; }

	virtual void BeginDestroy() override;

private:
	/** Also the file, below the saved folder. */
	FString Path;
	UPROPERTY(Transient)
	UTexture2D* Texture;
	int64 SourceStamp = 0;
	int32 ParamsHash = 0;
	int32 RenderStatus = 0;
	int32 SizeX = 0;
	int32 SizeY = 0;
	int32 PixelFormat = 0;
	bool bDirty = false;
	bool bOnDisk = false;
	FOnCacheTextureChanged OnTextureChanged;

	FString GetFile() const;
	bool SerializeHeader(FArchive& Archive);
	bool LoadDefaultHeader(const FString& Name);
	bool ReadTextureData(FArchive& Reader);
	void ReplaceTexture(UTexture2D* NewTexture);
	void Save();
	/** The saved folder doesn't grow with every boxer that was ever seen. */
	static void DeleteOldFiles();
};
