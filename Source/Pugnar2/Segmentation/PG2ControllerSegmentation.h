#pragma once

#include "Controllers/PG2Controller.h"
#include "Profile/PG2EconomyEvent.h"
#include "PG2ControllerSegmentation.generated.h"

class UPG2PlayerProfile;

/** How the player pays for the game: with money, by watching videos, or not at all. */
enum class EBasketGroup : uint8
{
	Unknown,
	/** Not looked at yet. */
	EV,
	/** For ever, once there was a purchase. */
	IAP,
	RV,
	IS
};

/** Those who pay with money are told apart by how much. */
enum class EPlayerSegment : uint8
{
	None,
	Evaluate,
	Inactive,
	Plankton,
	Dolphin,
	Whale,
	Plankton_Inactive,
	Dolphin_Inactive,
	Whale_Inactive
};

DECLARE_MULTICAST_DELEGATE(FPG2OnSegmentationChanged);

/**
 * Sorts players into groups by what they buy and watch, and gives each group its own settings. Purchases and videos
 * bring points, which wear off while the player does neither. Times are seconds of play since the lessons of the menu.
 */
UCLASS()
class UPG2ControllerSegmentation : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** All controllers read their configuration again after each of these. */
	FPG2OnSegmentationChanged OnInitialized;
	FPG2OnSegmentationChanged OnGroupChanged;

	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void Tick(float DeltaTime) override;
	virtual void OnProfileReplaced() override;

	/** Groups count from the first moment at which the server says who the player is, or doesn't answer. */
	bool IsInitialized() const { return bInitialized; }
	bool IsEnabled() const { return bEnabled; }

	void RegisterPurchase(float Amount);
	void RegisterRewardedVideo();
	/** Sources are "IAP", "RV" and what wears them off; a change by "Debug" isn't reported. */
	void ChangeIAPScore(const FString& Source, float Delta);
	void ChangeRVScore(const FString& Source, float Delta);
	void EvaluateUserScore();

	EBasketGroup GetBasketGroup() const { return BasketGroup; }
	EPlayerSegment GetSegment() const { return Segment; }
	float GetRVScore() const { return RVScore; }
	static FString GetBasketGroupName(EBasketGroup Group);
	static FString GetSegmentName(EPlayerSegment Segment);
	double GetSegmentationClock() const;
	/** Seconds between two looks at the player. */
	double GetEvaluationInterval() const;

	// Settings. The key may have other values for the player's group, segment and platform; the closest one counts.

	FString GetParam(const FString& Key) const;
	FString GetParamString(const FString& Key, const FString& Default, const FString& Section) const;
	int32 GetIntParameter(const FString& Key, int32 Default, const FString& Section) const;
	TArray<FString> GetParamStringArray(
		const FString& Key, const FString& Default, const FString& Section, const TCHAR* Delimiter = TEXT(",")) const;
	/** Both drop what isn't a number. */
	TArray<int32> GetParamIntArray(const FString& Key, const FString& Default, const FString& Section) const;
	TArray<float> GetParamFloatArray(const FString& Key, const FString& Default, const FString& Section) const;
	FString GetParamListElement(const FString& Key, int32 Index, const FString& Default, const FString& Section,
		const TCHAR* Delimiter = TEXT(",")) const;
	int32 GetParamListInt(const FString& Key, int32 Index, int32 Default, const FString& Section,
		const TCHAR* Delimiter = TEXT(",")) const;

private:
	enum class EScoringSystem : uint8
	{
		Sum,
		Average
	};

	struct FRules
	{
		EScoringSystem Scoring = EScoringSystem::Sum;
		/** Those who stopped buying keep their size. */
		bool bInactiveBySize = false;
		TArray<float> Thresholds;
		double MinimumInactivity = 0.0;
		double IAPPenaltyInterval = 0.0;
		float IAPPenalty = 0.0f;
		double RVPenaltyInterval = 0.0;
		float RVPenalty = 0.0f;
		double FirstEvaluation = 0.0;
		double Evaluation = 0.0;
	};

	FRules Rules;
	bool bEnabled = true;
	bool bInitialized = false;
	int32 SessionNumber = 0;
	EBasketGroup BasketGroup = EBasketGroup::EV;
	EPlayerSegment Segment = EPlayerSegment::None;
	float IAPScore = 0.0f;
	float RVScore = 0.0f;
	float PassivityTimer = 0.0f;

	/** The settings may switch it off at any time. */
	bool IsRunning() const { return bInitialized && bEnabled; }
	UPG2PlayerProfile& GetProfile() const;
	void InitializePlayer();
	void ReadPlayer();
	void StoreGroup();
	void WriteBack();
	void ApplyPassivity();
	EPlayerSegment GetTier() const;
	EPlayerSegment GetPayerSegment(double Now) const;

	void SendUserProperties() const;
	void SendEvent(const FString& Name, FPG2EventParameters Parameters = {}) const;
	void ReportScoreChange(const FString& Source, float IAPDelta, float RVDelta) const;

	/** Empty when there is no such setting. */
	FString ResolveParam(const FString& Key, const FString& Section) const;
	/** Who has won the career may have settings of his own. */
	FString ResolveParamWithCareerVariant(const FString& Key, const FString& Section) const;
};
