#include "Segmentation/PG2ControllerSegmentation.h"

#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/ConfigSection.h"
#include "Server/PG2ControllerServer.h"

namespace
{
const FString ConfigSection = TEXT("SegmentationConfig");
const FString InactiveSuffix = TEXT("_Inactive");
constexpr float PassivityStep = 60.0f;

const TCHAR* const GroupNames[] = {nullptr, TEXT("EV"), TEXT("IAP"), TEXT("RV"), TEXT("IS")};
const TCHAR* const SegmentNames[] = {TEXT("None"), TEXT("Evaluate"), TEXT("Inactive"), TEXT("Plankton"),
	TEXT("Dolphin"), TEXT("Whale"), TEXT("Plankton_Inactive"), TEXT("Dolphin_Inactive"), TEXT("Whale_Inactive")};

template <typename Enum, size_t Count>
FString FindName(const TCHAR* const (&Names)[Count], Enum Value)
{
	const size_t Index = static_cast<size_t>(Value);
	return Index < Count && Names[Index] ? Names[Index] : TEXT("?");
}

/** The enumerator 0 for an unknown name. */
template <typename Enum, size_t Count>
Enum FindByName(const TCHAR* const (&Names)[Count], const FString& Name)
{
	for (size_t Index = 0; Index < Count; ++Index)
	{
		if (Names[Index] && Name == Names[Index])
			return static_cast<Enum>(Index);
	}
	return static_cast<Enum>(0);
}
}

FString UPG2ControllerSegmentation::GetBasketGroupName(EBasketGroup Group)
{
	return FindName(GroupNames, Group);
}

FString UPG2ControllerSegmentation::GetSegmentName(EPlayerSegment Segment)
{
	return FindName(SegmentNames, Segment);
}

UPG2PlayerProfile& UPG2ControllerSegmentation::GetProfile() const
{
	return *GameInstance->GetPlayerProfile();
}

void UPG2ControllerSegmentation::ReadConfig(const UPG2ControllerOnlineSettings& Online)
{
	const FConfigSection Settings(Online, ConfigSection);
	bEnabled = Settings.GetBool(TEXT("SegmentationEnabled"), true);
	const auto GetMinutes = [&Settings](const TCHAR* Key, float Default)
	{ return 60.0 * Settings.GetFloat(Key, Default); };
	Rules.Scoring = Settings.GetString(TEXT("ScoringSystem"), TEXT("Sum")).Contains(TEXT("average"))
		? EScoringSystem::Average
		: EScoringSystem::Sum;
	Rules.bInactiveBySize = Settings.GetString(TEXT("InactiveSystem"), TEXT("Single")).Contains(TEXT("multi"));
	Rules.Thresholds = Settings.GetFloatArray(TEXT("IAPSubSegmentThresholds"), TEXT("18, 35"));
	Rules.MinimumInactivity = GetMinutes(TEXT("MinimumEvaluationTimeForInactiveSegment"), 5.0f);
	Rules.IAPPenaltyInterval = GetMinutes(TEXT("IAPPassivityPenaltyInterval"), 1.0f);
	Rules.IAPPenalty = Settings.GetFloat(TEXT("IAPPassivityPenaltyValue"), 0.1f);
	Rules.RVPenaltyInterval = GetMinutes(TEXT("RVPassivityPenaltyInterval"), 1.0f);
	Rules.RVPenalty = Settings.GetFloat(TEXT("RVPassivityPenaltyValue"), 0.1f);
	Rules.FirstEvaluation = GetMinutes(TEXT("FirstEvaluationTime"), 2.0f);
	Rules.Evaluation = GetMinutes(TEXT("EvaluationTime"), 1.0f);
}

double UPG2ControllerSegmentation::GetSegmentationClock() const
{
	return GetProfile().GetTotalPlayTime() - GetProfile().GetTutorialCompletionTime();
}

double UPG2ControllerSegmentation::GetEvaluationInterval() const
{
	const bool bNew = BasketGroup == EBasketGroup::EV || Segment == EPlayerSegment::Evaluate;
	return bNew ? Rules.FirstEvaluation : Rules.Evaluation;
}

void UPG2ControllerSegmentation::Tick(float DeltaTime)
{
	if (!bEnabled)
		return;
	if (!bInitialized)
	{
		const UPG2ControllerServer* Server = GameInstance->GetControllerServer();
		if (!Server || !Server->IsCheckedIn() || !Server->GetSessionDataString().IsEmpty())
			InitializePlayer();
		return;
	}
	PassivityTimer -= DeltaTime;
	if (PassivityTimer > 0.0f)
		return;
	PassivityTimer = PassivityStep;
	ApplyPassivity();
	// A long session mustn't keep a player in a group that fits no more.
	WriteBack();
}

void UPG2ControllerSegmentation::OnProfileReplaced()
{
	if (!bInitialized)
		return;
	ReadPlayer();
	if (!bEnabled)
		return;
	SendUserProperties();
	OnGroupChanged.Broadcast();
}

void UPG2ControllerSegmentation::ReadPlayer()
{
	const FSegmentationState& Saved = GetProfile().GetSegmentation();
	SessionNumber = Saved.SessionNumber;
	BasketGroup = FindByName<EBasketGroup>(GroupNames, Saved.BasketGroupName);
	if (BasketGroup == EBasketGroup::Unknown)
		BasketGroup = EBasketGroup::EV;
	Segment = FindByName<EPlayerSegment>(SegmentNames, Saved.SegmentName);
	IAPScore = Saved.IAPScore;
	RVScore = Saved.RVScore;
}

void UPG2ControllerSegmentation::InitializePlayer()
{
	UPG2PlayerProfile& Profile = GetProfile();
	FSegmentationState& Saved = Profile.GetSegmentation();
	// A session begins with the game: whoever has deleted his profile has the first one at the next start.
	const bool bFirstSession = Saved.SessionNumber == 0;
	if (bFirstSession)
	{
		const double Now = GetSegmentationClock();
		Saved = {.BasketGroupName = GetBasketGroupName(EBasketGroup::EV),
			.SegmentName = GetSegmentName(EPlayerSegment::None),
			.EvaluationTime = Now,
			.IAPTime = Now,
			.IAPPassiveTime = Now,
			.RVTime = Now,
			.RVPassiveTime = Now};
	}
	++Saved.SessionNumber;
	Profile.Save();
	ReadPlayer();
	GameInstance->OnApplicationWillDeactivate.AddUObject(this, &UPG2ControllerSegmentation::WriteBack);

	bInitialized = true;
	SendUserProperties();
	FPG2EventParameters Session{.Integers = {{TEXT("sessionNumber"), SessionNumber}}};
	if (Profile.GetCreationTime() >= 1)
		Session.Texts.Add(TEXT("profileCreationTimestamp"), LexToString(Profile.GetCreationTime()));
	SendEvent(TEXT("segmentation_sessionStart"), Session);
	if (bFirstSession)
		SendEvent(TEXT("segmentation_firstSession"));
	OnInitialized.Broadcast();
}

void UPG2ControllerSegmentation::StoreGroup()
{
	FSegmentationState& Saved = GetProfile().GetSegmentation();
	Saved.BasketGroupName = GetBasketGroupName(BasketGroup);
	Saved.SegmentName = GetSegmentName(Segment);
}

void UPG2ControllerSegmentation::WriteBack()
{
	if (!IsRunning())
		return;
	StoreGroup();
	GetProfile().GetSegmentation().SessionNumber = SessionNumber;
	if (GetProfile().GetSegmentation().EvaluationTime + GetEvaluationInterval() <= GetSegmentationClock())
		EvaluateUserScore();
}

void UPG2ControllerSegmentation::ApplyPassivity()
{
	FSegmentationState& Saved = GetProfile().GetSegmentation();
	const double Now = GetSegmentationClock();
	const bool bLoseIAP = Rules.IAPPenaltyInterval > 0.0 && Now >= Saved.IAPPassiveTime + Rules.IAPPenaltyInterval;
	const bool bLoseRV = Rules.RVPenaltyInterval > 0.0 && Now >= Saved.RVPassiveTime + Rules.RVPenaltyInterval;
	if (bLoseIAP)
	{
		ChangeIAPScore(TEXT("IAPPassivity"), -Rules.IAPPenalty);
		Saved.IAPPassiveTime = Now;
	}
	if (bLoseRV)
	{
		ChangeRVScore(TEXT("RVPassivity"), -Rules.RVPenalty);
		Saved.RVPassiveTime = Now;
	}
	if (bLoseIAP || bLoseRV)
		GetProfile().Save();
}

void UPG2ControllerSegmentation::RegisterPurchase(float Amount)
{
	if (!IsRunning())
		return;
	FSegmentationState& Saved = GetProfile().GetSegmentation();
	int32 Count = Saved.IAPCount;
	if (Count < 1 && BasketGroup == EBasketGroup::IAP)
		Count = 1;
	const float Average = (IAPScore * Count + Amount) / (Count + 1);
	ChangeIAPScore(TEXT("IAP"), Rules.Scoring == EScoringSystem::Sum ? Amount : Average - IAPScore);
	Saved.IAPTime = Saved.IAPPassiveTime = GetSegmentationClock();
	Saved.IAPCount = Count + 1;
	GetProfile().Save();
}

void UPG2ControllerSegmentation::RegisterRewardedVideo()
{
	if (!IsRunning())
		return;
	ChangeRVScore(TEXT("RV"), 1.0f);
	FSegmentationState& Saved = GetProfile().GetSegmentation();
	Saved.RVTime = Saved.RVPassiveTime = GetSegmentationClock();
	GetProfile().Save();
}

void UPG2ControllerSegmentation::ChangeIAPScore(const FString& Source, float Delta)
{
	if (!IsRunning())
		return;
	const float OldScore = IAPScore;
	IAPScore = FMath::Max(0.0f, OldScore + Delta);
	GetProfile().GetSegmentation().IAPScore = IAPScore;
	const bool bFirstPurchase = IAPScore > 0.0f && BasketGroup != EBasketGroup::IAP;
	if (bFirstPurchase)
	{
		BasketGroup = EBasketGroup::IAP;
		Segment = EPlayerSegment::Evaluate;
	}
	// Who buys again is what he was before he paused.
	FString Name = GetSegmentName(Segment);
	if (BasketGroup == EBasketGroup::IAP && Source == TEXT("IAP") && Name.RemoveFromEnd(InactiveSuffix))
		Segment = FindByName<EPlayerSegment>(SegmentNames, Name);
	StoreGroup();
	if (bFirstPurchase)
		OnGroupChanged.Broadcast();
	ReportScoreChange(Source, IAPScore - OldScore, 0.0f);
}

void UPG2ControllerSegmentation::ChangeRVScore(const FString& Source, float Delta)
{
	if (!IsRunning())
		return;
	const float OldScore = RVScore;
	RVScore = FMath::Max(0.0f, OldScore + Delta);
	GetProfile().GetSegmentation().RVScore = RVScore;
	ReportScoreChange(Source, 0.0f, RVScore - OldScore);
}

EPlayerSegment UPG2ControllerSegmentation::GetTier() const
{
	for (int32 Index = FMath::Min(Rules.Thresholds.Num(), 2) - 1; Index >= 0; --Index)
	{
		if (IAPScore >= Rules.Thresholds[Index])
			return Index == 0 ? EPlayerSegment::Dolphin : EPlayerSegment::Whale;
	}
	return EPlayerSegment::Plankton;
}

EPlayerSegment UPG2ControllerSegmentation::GetPayerSegment(double Now) const
{
	const EPlayerSegment Tier = GetTier();
	if (Now < GetProfile().GetSegmentation().IAPTime + Rules.MinimumInactivity)
		return Tier;
	if (Rules.bInactiveBySize)
		return FindByName<EPlayerSegment>(SegmentNames, GetSegmentName(Tier) + InactiveSuffix);
	return IAPScore <= 0.0f ? EPlayerSegment::Inactive : Tier;
}

void UPG2ControllerSegmentation::EvaluateUserScore()
{
	const EBasketGroup OldGroup = BasketGroup;
	const EPlayerSegment OldSegment = Segment;
	const double Now = GetSegmentationClock();
	if (IAPScore <= 0.0f && BasketGroup != EBasketGroup::IAP)
	{
		BasketGroup = RVScore > 0.0f ? EBasketGroup::RV : EBasketGroup::IS;
		Segment = EPlayerSegment::None;
	}
	else
	{
		BasketGroup = EBasketGroup::IAP;
		Segment = GetPayerSegment(Now);
	}
	StoreGroup();
	GetProfile().GetSegmentation().EvaluationTime = Now;
	GetProfile().Save();
	if (BasketGroup == OldGroup && Segment == OldSegment)
		return;

	OnGroupChanged.Broadcast();
	const auto HasChanged = [](bool bChanged) { return bChanged ? TEXT("True") : TEXT("False"); };
	SendEvent(TEXT("segmentation_changeGroup"),
		{.Texts = {{TEXT("previousMainBasketGroup"), GetBasketGroupName(OldGroup)},
			 {TEXT("previousMinorBasketGroup"), GetSegmentName(OldSegment)},
			 {TEXT("mainGroupChange"), HasChanged(BasketGroup != OldGroup)},
			 {TEXT("minorGroupChange"), HasChanged(Segment != OldSegment)}}});
	SendUserProperties();
}

void UPG2ControllerSegmentation::SendUserProperties() const
{
	UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics();
	Analytics->SetUserProperty(TEXT("mainBasketGroup"), GetBasketGroupName(BasketGroup));
	Analytics->SetUserProperty(TEXT("minorBasketGroup"), GetSegmentName(Segment));
	Analytics->SetUserProperty(TEXT("IAPScore"), FString::SanitizeFloat(IAPScore));
	Analytics->SetUserProperty(TEXT("RVScore"), FString::SanitizeFloat(RVScore));
}

void UPG2ControllerSegmentation::SendEvent(const FString& Name, FPG2EventParameters Parameters) const
{
	Parameters.Texts.Add(TEXT("mainBasketGroup"), GetBasketGroupName(BasketGroup));
	Parameters.Texts.Add(TEXT("minorBasketGroup"), GetSegmentName(Segment));
	Parameters.Floats.Add(TEXT("IAPScore"), IAPScore);
	Parameters.Floats.Add(TEXT("RVScore"), RVScore);
	GameInstance->GetControllerAnalytics()->LogEvent(Name, Parameters);
}

void UPG2ControllerSegmentation::ReportScoreChange(const FString& Source, float IAPDelta, float RVDelta) const
{
	if (Source.Equals(TEXT("Debug")) || (IAPDelta == 0.0f && RVDelta == 0.0f))
		return;
	SendEvent(TEXT("segmentation_changeScore"),
		{.Texts = {{TEXT("source"), Source}},
			.Floats = {{TEXT("deltaIAPScore"), IAPDelta}, {TEXT("deltaRVScore"), RVDelta}}});
	SendUserProperties();
}
