#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelTutorialBaseHUD.generated.h"

class UPG2ControlRectangle;

/** Dims a half of the screen, so that what a lesson shows there stands out. */
UCLASS(Abstract)
class UPG2PanelTutorialBaseHUD : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void SetActive(bool bNewActive) override;

	/** Below all that this display shows: only the world behind it gets dark. */
	void DimBehind(UTWHUDObject* Display);
	void FadeInBackgroundLeft() { FadeIn(Left); }
	void FadeInBackgroundRight() { FadeIn(Right); }
	void FadeOutBackgroundLeft() { FadeOut(Left); }
	void FadeOutBackgroundRight() { FadeOut(Right); }
	/** Both at once, and darker: there is something to read. */
	void DimBackgrounds();

private:
	struct FSide
	{
		int32 Index;
		const TCHAR* TweenName;
	};
	static constexpr FSide Left = {0, TEXT("BackgroundLeftFadeAlpha")};
	static constexpr FSide Right = {1, TEXT("BackgroundRightFadeAlpha")};

	UPROPERTY()
	UPG2ControlRectangle* Backgrounds[2] = {};

	void FadeIn(const FSide& Side);
	/** Until it fades out. */
	void Pulse(const FSide& Side);
	void FadeOut(const FSide& Side);
	void Tween(const FSide& Side, float From, float To, const struct FTWHUDTweenRun& Run);
};
