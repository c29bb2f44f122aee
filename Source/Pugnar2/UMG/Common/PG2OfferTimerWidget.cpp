#include "UMG/Common/PG2OfferTimerWidget.h"

#include "Core/Clock.h"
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
	Countdown.SetSecondsLeft(FClock::GetSeconds(),
		static_cast<float>(GetPG2GameInstance()->GetPlayerProfile()->GetOfferSecondsLeft(OfferId)));
	Countdown.Rearm();
	FTimerManager& Timers = GetPG2GameInstance()->GetTimerManager();
	if (!Timers.IsTimerActive(SecondTimer))
		Timers.SetTimer(SecondTimer, this, &UPG2OfferTimerWidget::UpdateTime, 1.0f, true);
	UpdateTime();
}

void UPG2OfferTimerWidget::UpdateTime()
{
	const bool bFinished = Countdown.Update(FClock::GetSeconds());
	if (TimerTimeTextBlockRef)
		TimerTimeTextBlockRef->SetString(
			PG2Utils::FormatTimeSpan(false, false, TEXT(" : "), Countdown.GetSecondsLeft()));
	if (!bFinished)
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
