#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerDeeplinks.generated.h"

class UPG2PlayerProfile;
class UPG2PlayerProfileManager;

/**
 * Runs short texts that give something or lead somewhere: "addcoins-100;goto-gym". Those from outside the device carry
 * a number and a signature of the game's makers, so that nobody else can write them and each one counts once.
 */
UCLASS()
class UPG2ControllerDeeplinks : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/**
	 * False for a text that isn't accepted, at least not now. What a signed text gives is shown first, and given when
	 * the player takes it. The popup's texts are its header, its second line and its button.
	 */
	bool ExecuteCommand(const FString& Command, bool bSigned = false, bool bAlwaysPopup = false,
		const TArray<FString>& PopupTexts = {});
	/** One piece of such a text. A dry run only finds out whether it could be done. */
	bool ExecuteSingleCommand(const FString& Command, bool bDryRun, const FString& Source);
	bool Navigate(const FString& Target, bool bDryRun, const FString& Source);

	/** All that was shown and has waited for it. Once. */
	void TakeRewards();

	/** "coins 100"; empty for what isn't a reward. */
	static FString GetRewardDescription(const FString& Command);
	/** "Coins 100", as the rest of the game knows it; empty for what can't be given. */
	static FString GetRewardText(const FString& Command);
	bool IsSignatureValid(const FString& Command) const;
	/** By the player's present fighter. */
	bool IsItemOwned(const FString& ItemUID) const;

private:
	UPG2PlayerProfile& GetProfile() const;
	static TArray<FString> ExtractRewardCommands(TArray<FString>& Pieces);
	void ShowRewardPopup(const TArray<FString>& Rewards, const FString& Command, const TArray<FString>& PopupTexts);

	struct FRewardVerb;
	static const FRewardVerb RewardVerbs[];
	static const FRewardVerb* FindRewardVerb(const FString& Verb);
	bool GiveReward(const FString& Reward, bool bDryRun);
	bool SetInterstitials(const FString& Text, bool bDryRun);
};
