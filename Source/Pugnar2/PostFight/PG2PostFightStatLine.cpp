#include "PostFight/PG2PostFightStatLine.h"

#include "PostFight/PG2PostFightSummary.h"
#include "UI/Widgets/VerticalBox.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2PostFightStatLine::Fill(UVerticalBox* Box, const TArray<FPostFightStatistic>& Statistics, UClass* LineClass)
{
	constexpr FLinearColor Even(0.008023f, 0.016807f, 0.06301f, 0.5f), Odd(1.0f, 1.0f, 1.0f, 0.0f);
	if (!Box)
		return;
	Box->ClearChildren();
	for (const FPostFightStatistic& Statistic : Statistics)
	{
		auto* Line = CreateWidget<UPG2PostFightStatLine>(Box, LineClass);
		if (!Line)
			return;
		Line->Initialize();
		WidgetHelpers::SetText(Line->StatNameTextRef, Statistic.Name);
		WidgetHelpers::SetText(Line->StatValueTextRef, Statistic.Value);
		if (Line->BackgroundImageRef)
			Line->BackgroundImageRef->SetColorAndOpacity(Box->GetChildrenCount() % 2 == 0 ? Even : Odd);
		Box->AddChildToVerticalBox(Line);
	}
}
