#pragma once

#include "Core/IntRect.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDObject.h"
#include "HUD/TWHUDTouch.h"
#include "Platform/Picture.h"
#include "Support/GameFixture.h"
#include "HUDFixture.generated.h"

/** Writes down what happens to it: "A+" for a finger that came, "A-" for one that went, "Ax" for one that was lost. */
UCLASS()
class UTestHUDObject : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** All of them write to the same. */
	static inline FString Log;
	FLinearColor Color = FLinearColor::Red;

	static UTestHUDObject* Create(
		UTWHUDObject* Parent, const TCHAR* Name, const FVector2D& Position, const FVector2D& Size);

	virtual void OnTouchBegan(const FFocusHandle& Touch) override { Write(TEXT("+")); }
	virtual void OnTouchMoved(const FFocusHandle& Touch) override { Write(TEXT("~")); }
	virtual void OnTouchEnded(const FFocusHandle& Touch) override { Write(TEXT("-")); }
	virtual void OnTouchCancelled(const FFocusHandle& Touch) override { Write(TEXT("x")); }
	virtual void OnTouchHeld(const FFocusHandle& Touch) override { Write(TEXT("=")); }
	virtual void LoadResources(bool bImmediate) override { Write(TEXT("<")); }
	virtual void ReleaseResources() override { Write(TEXT(">")); }
	virtual void Tick(float DeltaSeconds) override { Write(TEXT("t")); }
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	void Write(const TCHAR* Event) { Log += Name.ToString() + Event + TEXT(" "); }
};

/** A game with an empty HUD on a screen of that size. */
class FHUDFixture : public FGameFixture
{
public:
	explicit FHUDFixture(const FVector2D& ScreenSize = {400.0f, 300.0f},
		TSubclassOf<UGameInstance> GameInstanceClass = UGameInstance::StaticClass());

	ATWHUD* HUD;
	UTWHUDObject* Root;

	/** Runs one frame and gives back its picture. */
	FPicture Frame(float DeltaSeconds = 0.0f) const;
	/** Runs one frame that nobody looks at, like most of those of a play. */
	void UnseenFrame() const;
};

/** The smallest rectangle around everything that isn't black. */
FIntRect FindInk(const FPicture& Picture);
