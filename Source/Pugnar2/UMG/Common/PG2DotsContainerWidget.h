#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2DotsContainerWidget.generated.h"

class UCanvasPanel;
class UHorizontalBox;

/** What the active dot follows. */
UENUM()
enum class EPG2DotsMode : uint8
{
	Page,
	/** How far the pages are scrolled, from 0 to 1. */
	Progress
};

/** The dots under pages that can be turned. The active one glides to the page that is shown. */
UCLASS()
class UPG2DotsContainerWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY(EditAnywhere) TSubclassOf<UUserWidget> DotWidgetClass;
	UPROPERTY(EditAnywhere) TSubclassOf<UUserWidget> ActiveDotWidgetClass;
	UPROPERTY(EditAnywhere) EPG2DotsMode Mode = EPG2DotsMode::Page;
	/** Seconds. */
	UPROPERTY(EditAnywhere) float DotMoveAnimationTime = 0.25f;
	UPROPERTY(EditAnywhere) FVector2D ActiveDotScale{1.0f, 1.0f};

	UPROPERTY() UHorizontalBox* DotsHorizontalBoxRef;
	UPROPERTY() UCanvasPanel* MainCanvasPanelRef;
	UPROPERTY() UCanvasPanel* ParentCanvasPanelRef;

	UPROPERTY(Transient) TArray<UUserWidget*> Dots;
	UPROPERTY(Transient) UUserWidget* ActiveDot;
	// clang-format on

	/** Hidden until they have their places. */
	void SetDotCount(int32 Count);
	void SelectDot(int32 Index);
	void SetProgress(float NewProgress);
	void Clear();

protected:
	virtual void NativeConstruct() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	int32 ActiveIndex = 0;
	float Progress = 0.0f;
	/** From the middle of the first dot to that of the last. */
	float Place = 0.0f;
	bool bPlaced = false;

	float GetTargetPlace() const;
	void ShowPlace();
};
