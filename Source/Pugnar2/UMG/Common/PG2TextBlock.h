#pragma once

#include "UI/Widgets/TextBlock.h"
#include "PG2TextBlock.generated.h"

/** A text that changes its font when the language needs letters that the font doesn't have. */
UCLASS()
class UPG2TextBlock : public UTextBlock
{
	GENERATED_BODY()

public:
	UPG2TextBlock() { bShrinkToFit = true; }

	UPROPERTY(EditAnywhere, BlueprintReadOnly)
	bool bTurnOffAutomaticLanguageFontFallback = false;
	/** The other font keeps the size of this one. */
	UPROPERTY(EditAnywhere, BlueprintReadOnly)
	bool bTurnOffAutomaticLanguageFontScalling = false;

	virtual void SetText(FText InText) override;
	/** With "," between the thousands. */
	UFUNCTION(BlueprintCallable)
	void SetNumericIntegerString(int32 InValue);
	/** "\n" written out breaks the line. */
	UFUNCTION(BlueprintCallable)
	void SetString(const FString& InText);

private:
	void UseFontForLanguage();
	bool IsFontCalled(const TCHAR* Name) const;
	/** How much larger or smaller the text is than most texts in its font. */
	float GetFontScale() const;
};
