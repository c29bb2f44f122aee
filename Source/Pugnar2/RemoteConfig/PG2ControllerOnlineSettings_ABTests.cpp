#include "RemoteConfig/PG2ControllerOnlineSettings.h"

#include "Game/PG2ControllerGameLaunch.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/PG2Utils.h"

namespace
{
const TCHAR* const ABTestsSection = TEXT("ABTests");
constexpr int32 MaxTests = 20;
constexpr int32 MaxDevices = 99;

void ReportABTest(const UPG2GameInstance& Game, const UPG2PlayerProfile& Profile)
{
	UPG2ControllerAnalytics* Analytics = Game.GetControllerAnalytics();
	if (!Analytics)
		return;
	Analytics->SetUserProperty(TEXT("ABTestId"), Profile.GetABTestId());
	Analytics->SetUserProperty(TEXT("ABTestT"), FString::FromInt(Profile.GetABTestTreatment()));
}
}

void UPG2ControllerOnlineSettings::ApplyABTests(int32 DeviceId)
{
	UPG2PlayerProfile* Profile = GetGameInstance() ? GetGameInstance()->GetPlayerProfile() : nullptr;
	if (!Profile)
		return;
	ReadABTests(DeviceId);
	if (AssignByDevice(*Profile, DeviceId) || FindABTest(Profile->GetABTestId()) || AssignByChance(*Profile))
		ApplyAssignedTreatment(*Profile);
	AppliedABTest = Profile->GetABTestId();
	AppliedTreatment = Profile->GetABTestTreatment();
}

void UPG2ControllerOnlineSettings::OnProfileReplaced()
{
	const UPG2PlayerProfile& Profile = *GetGameInstance()->GetPlayerProfile();
	// What the last one has written over comes back first.
	if (Profile.GetABTestId() != AppliedABTest || Profile.GetABTestTreatment() != AppliedTreatment)
		ApplyValues(false);
}

void UPG2ControllerOnlineSettings::ReadABTests(int32 DeviceId)
{
	EligibleABTests.Empty();
	for (int32 Number = 1; Number <= MaxTests; ++Number)
	{
		const FString Prefix = FString::Printf(TEXT("Test%d_"), Number);
		const FString Status = GetString(Prefix + TEXT("Status"), ABTestsSection);
		const bool bRunning = Status.Contains(TEXT("enabled")) || Status.Contains(TEXT("on"));
		FPG2ABTest Test;
		Test.Id = GetString(Prefix + TEXT("Id"), ABTestsSection);
		Test.bFrozen = !bRunning && Status.Contains(TEXT("frozen"));
		if (Test.Id.IsEmpty() || (!bRunning && !Test.bFrozen) || !IsMeantForUs(Prefix))
			continue;

		Test.bTargetNewUsers = GetBool(Prefix + TEXT("TargetNewUsers"), ABTestsSection);
		Test.bReplaceConfigs = GetBool(Prefix + TEXT("ReplaceConfigs"), ABTestsSection);
		Test.Audience = GetFloat(Prefix + TEXT("Audience"), ABTestsSection);
		Test.TreatmentWeights = GetIntArray(Prefix + TEXT("TreatmentsAudience"), ABTestsSection);
		for (int32 Treatment = 1; Treatment <= Test.TreatmentWeights.Num(); ++Treatment)
			Test.Treatments.Add(GetString(FString::Printf(TEXT("%sT%d"), *Prefix, Treatment), ABTestsSection));

		const TArray<int32> Devices = GetIntArray(Prefix + TEXT("TargetDeviceIds"), ABTestsSection);
		if (DeviceId > 0 && Devices.Contains(DeviceId))
		{
			// A developer's device takes part in nothing else.
			EligibleABTests = {Test};
			return;
		}
		if (Devices.IsEmpty())
			EligibleABTests.Add(Test);
	}
}

bool UPG2ControllerOnlineSettings::IsMeantForUs(const FString& Prefix) const
{
	const auto Contains = [this, &Prefix](const TCHAR* Target, const auto& IsOurs)
	{
		TArray<FString> Wanted = GetStringArray(Prefix + Target + TEXT("_iOS"), ABTestsSection);
		if (Wanted.IsEmpty())
			Wanted = GetStringArray(Prefix + Target, ABTestsSection);
		// A test that names only what the other platform has isn't for this one.
		return Wanted.IsEmpty() ? GetStringArray(Prefix + Target + TEXT("_Android"), ABTestsSection).IsEmpty()
								: Wanted.ContainsByPredicate(IsOurs);
	};
	const auto ToNumber = &UPG2ControllerGameLaunch::VersionStringToNumber;
	const auto IsOurVersion = [ToNumber, Ours = ToNumber(UPG2ControllerGameLaunch::GetGameVersion())](
								  const FString& Version) { return ToNumber(Version) == Ours; };
	const auto IsOurCountry = [Ours = PG2Utils::GetDeviceCountryCode()](const FString& Country)
	{ return Country == Ours; };
	return Contains(TEXT("TargetVersions"), IsOurVersion) && Contains(TEXT("TargetCountries"), IsOurCountry);
}

const FPG2ABTest* UPG2ControllerOnlineSettings::FindABTest(const FString& Id) const
{
	return EligibleABTests.FindByPredicate([&Id](const FPG2ABTest& Test) { return Test.Id == Id; });
}

bool UPG2ControllerOnlineSettings::AssignByDevice(UPG2PlayerProfile& Profile, int32 DeviceId)
{
	for (int32 Number = 1; Number <= MaxDevices && DeviceId > 0; ++Number)
	{
		const TArray<FString> Parts = GetStringArray(FString::Printf(TEXT("Device%d"), Number), ABTestsSection);
		if (Parts.Num() < 3 || !Parts[2].IsNumeric() || FCString::Atoi(*Parts[0]) != DeviceId)
			continue;
		AssignABTest(Profile, Parts[1], FCString::Atoi(*Parts[2]));
		return true;
	}
	return false;
}

bool UPG2ControllerOnlineSettings::AssignByChance(UPG2PlayerProfile& Profile)
{
	const bool bNewPlayer = !GetGameInstance()->IsOfflineMode() && Profile.GetServerValue(EPlayerStep::MapLesson) == 0;
	const TArray<FPG2ABTest> Candidates = EligibleABTests.FilterByPredicate(
		[bNewPlayer](const FPG2ABTest& Test) { return !Test.bFrozen && (bNewPlayer || !Test.bTargetNewUsers); });
	if (Candidates.IsEmpty())
		return false;

	TArray<float> Audiences;
	for (const FPG2ABTest& Test : Candidates)
		Audiences.Add(Test.Audience);
	const FPG2ABTest& Test = Candidates[PG2Utils::PickWeightedIndex(Audiences)];
	TArray<float> Weights;
	for (const int32 Weight : Test.TreatmentWeights)
		Weights.Add(static_cast<float>(Weight));
	AssignABTest(Profile, Test.Id, PG2Utils::PickWeightedIndex(Weights) + 1);
	return true;
}

void UPG2ControllerOnlineSettings::AssignABTest(UPG2PlayerProfile& Profile, const FString& Id, int32 Treatment)
{
	if (Profile.GetABTestId() == Id && Profile.GetABTestTreatment() == Treatment)
		return;
	UPG2ControllerAnalytics* Analytics = GetGameInstance()->GetControllerAnalytics();
	const auto Describe = [&Profile]
	{
		return FPG2EventParameters{.Texts = {{TEXT("id"), Profile.GetABTestId()}},
			.Integers = {{TEXT("treatment"), Profile.GetABTestTreatment()}}};
	};
	if (Analytics && !Profile.GetABTestId().IsEmpty())
	{
		Analytics->LogEvent(TEXT("abtest_end"), Describe());
		Profile.SetABTest(FString(), 0);
		ReportABTest(*GetGameInstance(), Profile);
	}
	Profile.SetABTest(Id, Treatment);
	Profile.Save();
	if (!Analytics)
		return;
	FPG2EventParameters Started = Describe();
	Started.Texts.Add(TEXT("country"), PG2Utils::GetDeviceCountryCode());
	Analytics->LogEvent(TEXT("abtest_start"), Started);
}

void UPG2ControllerOnlineSettings::ApplyAssignedTreatment(const UPG2PlayerProfile& Profile)
{
	ReportABTest(*GetGameInstance(), Profile);
	const FPG2ABTest* Test = FindABTest(Profile.GetABTestId());
	const int32 Treatment = Profile.GetABTestTreatment();
	if (!Test || !Test->Treatments.IsValidIndex(Treatment - 1))
		return;

	for (const FString& Entry : PG2Utils::SplitString(Test->Treatments[Treatment - 1], TEXT(","), true, true))
	{
		// "Section" or "Section/Suffix"
		FString Target = Entry;
		FString Suffix = FString::Printf(TEXT("T%d"), Treatment);
		Entry.Split(TEXT("/"), &Target, &Suffix);
		const FString Variant = FString::Printf(TEXT("AB_%s_%s_%s"), *Test->Id, *Suffix, *Target);
		if (Test->bReplaceConfigs)
			Store.ReplaceSection(Target, Variant);
		else
			Store.MergeSectionFields(Target, Variant);
	}
}
