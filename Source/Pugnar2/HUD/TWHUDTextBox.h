#pragma once

#include "HUD/TWHUDObject.h"
#include "HUD/TWTaggedText.h"
#include "TWHUDTextBox.generated.h"

class UFont;
enum class ECurrencyType : uint8;

/** One of the first three and one of the last three. */
enum ETextBoxAlignment : int32
{
	/** As the area has it. */
	TBA_FromLayout = -1,
	TBA_Left = 1,
	TBA_Center = 2,
	TBA_Right = 4,
	TBA_Top = 8,
	TBA_Middle = 16,
	TBA_Bottom = 32,
	TBA_Centered = TBA_Center | TBA_Middle
};

struct FTextBoxLook
{
	/** 0 is for whoever has none of their own. */
	int32 Font = 0;
	bool bWraps = false;
	/** `ETextBoxAlignment`. */
	int32 Alignment = TBA_FromLayout;
	FLinearColor Color = FLinearColor::White;
	/** Until the text fits. */
	bool bShrinks = true;
	EHudObjectAdjustPosition AdjustPosition = EHOAP_DONT_ADJUST;
};

/** A text in its rectangle, with icons and colours in it, see `UTWTaggedText`. */
UCLASS()
class UTWHUDTextBox : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UTWHUDTextBox* Create(
		UTWHUDObject* Parent, const FName& LayoutName, const FString& Text, const FTextBoxLook& Look = {})
	{
		return Make<UTWHUDTextBox>(Parent, LayoutName, Text, Look);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& NewText, const FTextBoxLook& Look = {});

	void SetText(const FString& NewText);
	UFUNCTION()
	const FString& GetText() const { return Text; }
	/** Shows the object where the text says "<hudobject>". */
	void SetTextWithObject(const FString& NewText, UTWHUDObject* Object);
	/** Ends the text with an amount of coins or diamonds and their icon, or else with that of a video to watch. */
	void SetPriceText(const FString& NewText, int32 Amount, ECurrencyType Currency);
	/** They stand before and behind the text and move with its width. Either may be null. */
	void SetSideObjects(UTWHUDObject* NewLeftObject, UTWHUDObject* NewRightObject);

	void SetFont(int32 NewFontIndex);
	void SetWordWrap(bool bNewWordWrap);
	/** `ETextBoxAlignment`. */
	void SetAlignment(int32 NewAlignment);
	void SetTextColor(const FLinearColor& Color) { TextColor = Color; }
	const FLinearColor& GetTextColor() const { return TextColor; }

	/** What the lines take, which may be more than the box has. */
	FVector2D GetTextSize();
	/** Of its first letters, in a line without icons. */
	float GetWidthOf(int32 Letters);
	int32 GetLineCount();

	virtual void SetSize(const FVector2D& NewSize) override;
	virtual void Arrange() override;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	struct FLine
	{
		TArray<FTaggedText> Segments;
		FVector2D Position;
		FVector2D Size;
	};

	UPROPERTY()
	UFont* Font;
	/** Those that "<hudobject>" stands for, one after the other. */
	UPROPERTY()
	TArray<UTWHUDObject*> Objects;
	UPROPERTY()
	UTWHUDObject* LeftObject;
	UPROPERTY()
	UTWHUDObject* RightObject;

	FString Text;
	int32 FontIndex = INDEX_NONE;
	bool bWordWrap = false;
	bool bAutoShrink = true;
	int32 Alignment = TBA_Left | TBA_Top;
	FLinearColor TextColor = FLinearColor::White;

	TArray<FLine> Lines;
	/** The text has changed since the lines were made. */
	bool bDirty = true;
	/** Of the letters, in pixels; less than the font's own once the text has shrunk. */
	float LetterSize = 0.0f;

	float GetFontSize() const;
	/** What the font's own size is multiplied by. */
	float GetFontScale() const;

	void UpdateLines();
	void BreakLines(const TArray<FString>& Words);
	FString TakeLine(const TArray<FString>& Words, int32& NextWord, FTaggedTextState State) const;
	void AddLine(const FString& Line, FTaggedTextState& State);
	TArray<FTaggedText> Parse(const FString& Line, FTaggedTextState& State) const;
	bool DoLinesFit() const;
	bool Shrink();
	void AlignLines();
	void PlaceObjects();
};
