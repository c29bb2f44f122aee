#include "UMG/Common/PG2OfferTimerWidget.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2OfferTimerWidget::NativeConstruct()
{
	Super::NativeConstruct();
	if (TimerDescTextBlockRef)
		TimerDescTextBlockRef->SetString(GetText(TEXT("POPUPS"), TEXT("HURRY_UP")));
}

void UPG2OfferTimerWidget::SetOfferTimer(const FString& OfferId)
{
	SecondsLeft = GetPG2GameInstance()->GetPlayerProfile()->GetOfferSecondsLeft(OfferId);
	FTimerManager& Timers = GetPG2GameInstance()->GetTimerManager();
	if (!Timers.IsTimerActive(SecondTimer))
		Timers.SetTimer(SecondTimer, this, &UPG2OfferTimerWidget::UpdateTime, 1.0f, true);
}

void UPG2OfferTimerWidget::UpdateTime()
{
	if (TimerTimeTextBlockRef)
		TimerTimeTextBlockRef->SetString(
			PG2Utils::FormatTimeSpan(false, false, TEXT(" : "), static_cast<float>(FMath::Max<int64>(SecondsLeft, 0))));
	if (--SecondsLeft > 0)
		return;
	StopTimer();
	OnOfferTimerFinished.Broadcast();
}

void UPG2OfferTimerWidget::StopTimer()
{
	if (GetPG2GameInstance())
		GetPG2GameInstance()->GetTimerManager().ClearTimer(SecondTimer);
}

void UPG2OfferTimerWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	StopTimer();
	Super::ReleaseSlateResources(bReleaseChildren);
}
