#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2OnlineFightMenuPointsListElementWidget.generated.h"

class UPG2ControlPlayerAvatarWidget;
class UPG2ControlRewardWidget;
class UPG2Image;
class UPG2TextBlock;
class UWidgetAnimation;
struct FLeaderboardEntry;

enum class EOnlineFightRow : uint8
{
	/** Keeps room for a place that nobody has. */
	Empty,
	Header,
	First,
	SecondOrThird,
	Other
};

/** One line of a ranking: the place, who has it, the points, and what they bring when the ranking ends. */
UCLASS()
class UPG2OnlineFightMenuPointsListElementWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UWidget* CanvasMainRef;
	UPROPERTY() UPG2Button* ButtonRef;
	UPROPERTY() UPG2Image* ImageBGPositionRef;
	UPROPERTY() UPG2Image* ImageBGNameRef;
	UPROPERTY() UPG2Image* ImageBGPointsRef;
	UPROPERTY() UPG2Image* ImageBGAwardRef;
	UPROPERTY() UPG2Image* ImageBGBorderRef;
	UPROPERTY() UWidget* CanvasSelectRef;
	UPROPERTY() UPG2TextBlock* TextPositionRef;
	UPROPERTY() UPG2TextBlock* TextNameCenterRef;
	UPROPERTY() UPG2TextBlock* TextNameWithIconRef;
	UPROPERTY() UPG2TextBlock* TextPointsRef;
	UPROPERTY() UPG2ControlPlayerAvatarWidget* AvatarRef;
	/** The award of a place, or the header's word for it. */
	UPROPERTY() UWidget* CanvasAwardRef;
	UPROPERTY() UWidget* CanvasAwardLeavesRef;
	UPROPERTY() UPG2TextBlock* TextAwardRef;
	UPROPERTY() UPG2Image* ImageCoinsGoldRef;
	UPROPERTY() UPG2ControlRewardWidget* ControlRewardWidgetRef;
	UPROPERTY() UWidget* CanvasAwardTimeRef;
	UPROPERTY() UPG2TextBlock* TextAwardUpRef;
	UPROPERTY() UPG2TextBlock* TextAwardTimeRef;
	UPROPERTY() UWidgetAnimation* AnimationTimerBlinkRef;
	/** How the player's line has changed since the last look. */
	UPROPERTY() UWidget* CanvasPositionMoveRef;
	UPROPERTY() UPG2TextBlock* TextPositionMoveRef;
	UPROPERTY() UWidget* CanvasPositionMoveDownRef;
	UPROPERTY() UPG2TextBlock* TextPositionMoveDownRef;
	UPROPERTY() UWidget* CanvasPointsMoveRef;
	UPROPERTY() UPG2TextBlock* TextPointsMoveRef;
	UPROPERTY() UWidget* CanvasPointsMoveDownRef;
	UPROPERTY() UPG2TextBlock* TextPointsMoveDownRef;
	// clang-format on

	void ShowEmpty();
	void ShowHeader(const FString& RankingName);
	/** Until the rewards come; the last minute blinks. */
	void SetAwardTime(int32 Seconds);
	/** The changes are those of the player's own line. */
	void ShowEntry(
		const FLeaderboardEntry& Entry, const FString& Award, bool bPlayer, int32 PositionChange, int32 PointsChange);

	static EOnlineFightRow GetKind(int32 Position);

	UFUNCTION()
	void OnButtonReleased();

protected:
	virtual void NativeOnInitialized() override;

private:
	int32 AccountId = 0;

	void ApplyRowColours(EOnlineFightRow Kind, bool bPlayer);
	void ShowAward(const FString& Award);
	void SetMoveIndicators(int32 PositionChange, int32 PointsChange);
};
