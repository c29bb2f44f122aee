#pragma once

#include "Core/Transform2D.h"
#include "CoreMinimal.h"
#include "HUD/TWHUDTouch.h"
#include "HUD/TWTextEntry.h"
#include "TWEHUD.h"
#include "TWHUD.generated.h"

class USoundBase;
class UTWDraw;
class UTWHUDAssets;
class UTWHUDObject;
class UTWHUDTweenManager;

/**
 * Owns a tree of HUD objects: ticks and draws it, runs its tweens and passes it the fingers. Screens are designed for
 * 2048 x 1536; the HUD knows how large that is here.
 */
UCLASS()
class ATWHUD : public ATWEHUD
{
	GENERATED_BODY()

public:
	ATWHUD();

	/** Null until the game's HUD has made it. */
	UPROPERTY()
	UTWHUDAssets* Images;
	UPROPERTY()
	UTWDraw* DrawHelper;
	UPROPERTY()
	UTWHUDTweenManager* TweenManager;
	/** As large as the screen. */
	UPROPERTY()
	UTWHUDObject* RootObject;

	FTWTextEntry TextEntry;

	/** Pixels for each unit of the design. */
	float UIScale = 1.0f;
	/** How much further apart things are on a screen wider than 4:3. */
	float HorizontalStretch = 1.0f;
	/** Small devices load atlases of half the size. */
	float TextureScale = 1.0f;
	/** The same for pictures that don't come from an atlas. */
	float PathTextureScale = 1.0f;

	/**
	 * In the HUD's pixels, the size for which everything is made: that of the window when the HUD began. While the
	 * window has another one, the HUD is seen in its middle, as large as there is room. So a window that changes
	 * disturbs nothing that the player has begun.
	 */
	FVector2D GetScreenSize() const;
	/** From the HUD's pixels to those of the window. */
	FTransform2D GetPlaceInWindow() const;
	/** What lies behind the HUD stays there, whatever the window's shape. */
	virtual FIntPoint GetStage(const FIntPoint& Window) const override;
	/** How many times as much of a level lies behind it as behind one of four by three. */
	float GetWidening() const;
	/** Made anew, it would use the window better. While somebody drags the window's corner, nobody knows yet. */
	bool IsOutOfShape() const;

	static void LoadResourcesInTree(UTWHUDObject* Object, bool bImmediate);
	static void ReleaseResourcesInTree(UTWHUDObject* Object);

	/** True when the touch was for the HUD. The player controller passes them on, in the window's pixels. */
	virtual bool HandleTouch(int32 TouchIndex, ETouchType::Type TouchType, const FVector2D& Location);
	/** Fingers that rest on buttons won't press them any more. */
	void LetGo() { TouchRouter.LetGo(); }

	/** Moves the list under that place of the window, if there is one. */
	bool TurnMouseWheel(const FVector2D& Location, float Notches);

	// While the navigation is restricted, only what was added to it can be touched. Tutorials lead the player so.
	// The rest is dimmed. Popups stay free, and the restriction ends at the latest when its screen is left.

	void RestrictNavigation(UTWHUDObject* Screen) { TouchRouter.Restrict(Screen); }
	/** Only who restricted it can free it. */
	void FreeNavigation(const UTWHUDObject* Screen) { TouchRouter.Free(Screen); }
	void SetPopupLayer(UTWHUDObject* Layer) { TouchRouter.Popups = Layer; }
	void AddToNavigation(UTWHUDObject* Object);
	/** All there is. */
	void RemoveRootFromNavigation();

	/** Grows from silence in that many seconds. */
	UFUNCTION()
	void PlayUISound(USoundBase* SoundToPlay, float FadeTime = 0.0f, float Volume = 1.0f);
	UFUNCTION()
	void StopUISound(USoundBase* SoundToStop, float FadeTime = 0.0f, bool bOnlyOneInstance = false);
	bool IsUISoundPlaying(const USoundBase* Sound) const;
	/** For the time before a new level. */
	UFUNCTION()
	void FadeOutAllSounds(float FadeTime, bool bFadeSFX, bool bFadeMusic, float EndValue = 0.0f);
	/** No new sounds begin. */
	void SetUISoundsMuted(bool bMuted) { bUISoundsMuted = bMuted; }
	bool AreUISoundsMuted() const { return bUISoundsMuted; }
	/** From 0 to 1. The player's profile keeps it, and what is heard follows. */
	void SetMusicVolume(float Volume);
	void SetSFXVolume(float Volume);

	virtual void PostInitializeComponents() override;
	virtual void BeginPlay() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void DrawHUD() override;
	/** Widgets lie over the HUD. What they mustn't cover is drawn once more, after them. */
	void DrawInFront(UTWHUDObject& Object) { DrawTree(Object); }
	virtual void Destroyed() override;

protected:
	/** Once, before the first picture: here the game's HUDs make their screens. */
	virtual void InitHUD();
	/** Menus treat fingers differently from fights. */
	virtual bool IsMenuShown() const { return false; }

private:
	FTouchRouter TouchRouter;
	/** Where the HUD was when the last finger came. */
	FTransform2D PlaceOfTouch;
	/** Nothing before the first picture. */
	FVector2D MadeFor;
	FVector2D LastWantedSize;
	float SecondsOfWantedSize = 0.0f;
	bool bFirstDrawDone = false;
	bool bUISoundsMuted = false;

	/** No screen is made for less than 4:3. */
	static FVector2D GetWantedSize();
	static void TickObject(UTWHUDObject& Object, float DeltaSeconds);

	/** What the HUD leaves free of the window on each side. */
	FVector2D Margin;

	struct FClipRect;
	void DrawTree(UTWHUDObject& Top);
	void DrawObject(UTWHUDObject& Object, const FVector2D& ParentPosition, float ParentAlpha, const FClipRect& Clip);
	void DrawChildren(UTWHUDObject& Object, const FVector2D& DrawPosition, float DrawAlpha, const FClipRect& Clip);
	void DrawSelf(UTWHUDObject& Object, const FVector2D& DrawPosition, float DrawAlpha);
	FTransform2D ReachEdges(const UTWHUDObject& Object, const FVector2D& DrawPosition) const;
};
