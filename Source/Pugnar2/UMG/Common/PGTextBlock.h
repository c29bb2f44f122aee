#pragma once

#include "UMG/Common/PG2TextBlock.h"
#include "PGTextBlock.generated.h"

/** The text of old designs. It only says what to use instead. */
UCLASS()
class UPGTextBlock : public UPG2TextBlock
{
	GENERATED_BODY()

public:
	virtual void SetText(FText InText) override
	{
		Super::SetText(FText::FromString(TEXT("USE PG2TextBlock Instead!")));
	}

protected:
	virtual void RebuildWidget() override
	{
		Super::RebuildWidget();
		SetText(Text);
	}
};
