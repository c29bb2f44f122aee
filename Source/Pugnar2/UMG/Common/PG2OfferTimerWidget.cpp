#include "UMG/Common/PG2OfferTimerWidget.h"

#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "Shared/ServerTime.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2OfferTimerWidget::NativeConstruct()
{
	Super::NativeConstruct();
	if (TimerDescTextBlockRef)
		TimerDescTextBlockRef->SetString(GetText(TEXT("POPUPS"), TEXT("HURRY_UP")));
	// Whoever moves into another screen has been released there, and his clock stood still.
	if (!Offer.IsEmpty())
		SetOfferTimer(Offer);
}

void UPG2OfferTimerWidget::SetOfferTimer(const FString& OfferId)
{
	Offer = OfferId;
	Countdown.SetSecondsLeft(static_cast<double>(ServerTime::GetNow()),
		static_cast<float>(GetPG2GameInstance()->GetPlayerProfile()->GetOfferSecondsLeft(OfferId)));
	Countdown.Rearm();
	FTimerManager& Timers = GetPG2GameInstance()->GetTimerManager();
	if (!Timers.IsTimerActive(SecondTimer))
		Timers.SetTimer(SecondTimer, this, &UPG2OfferTimerWidget::UpdateTime, 1.0f, true);
	UpdateTime();
}

void UPG2OfferTimerWidget::UpdateTime()
{
	const bool bFinished = Countdown.Update(static_cast<double>(ServerTime::GetNow()));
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
