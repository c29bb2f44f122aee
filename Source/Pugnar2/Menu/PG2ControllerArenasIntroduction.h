#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerArenasIntroduction.generated.h"

class UPG2PopupArenasIntroductionWidget;

/** Why the player is told of the new arenas. */
enum class EArenasIntroduction : int32
{
	/** He has never paid, and perhaps would for these. */
	OnRequest,
	/** He has just paid, and they are his. */
	AfterPurchase
};

/** What the popup says. */
struct FArenasIntroductionTexts
{
	FString Title;
	FString Text;
	FString Button;
};

/** Some arenas are for those who have paid for anything. The player hears of them, and offers that open them say so. */
UCLASS()
class UPG2ControllerArenasIntroduction : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;

	/** False when he needn't be told. The place is for statistics. */
	bool Show(EArenasIntroduction Reason, const FString& Source);
	bool IsBadgeShownForOffer(const FString& OfferId) const;
	/** In the order of the popup; empty beyond the last. */
	FString GetArenaName(int32 Index) const;
	/** For the loading screen; empty when there is none. */
	FString GetTip() const;
	FArenasIntroductionTexts GetTexts(EArenasIntroduction Reason) const;
	/** Where the popup's button leads, such as "goto-shop". */
	FString GetLink() const;

private:
	TWeakObjectPtr<UPG2PopupArenasIntroductionWidget> ShownPopup;

	/** One piece of a list that may be another for some players. */
	FString GetSetting(const TCHAR* Key, int32 Index, const TCHAR* Default = TEXT("")) const;
	/** The settings may have texts of their own. */
	FString GetArenasText(const FString& Key) const;
	bool HasPaid() const;
};
