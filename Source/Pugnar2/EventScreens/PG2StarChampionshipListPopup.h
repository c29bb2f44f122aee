#pragma once

#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/PG2TitledPopupWidget.h"
#include "PG2StarChampionshipListPopup.generated.h"

class UPG2ControllerStarChampionship;

/** What the lists of the star championship have in common: they are filled anew when the server has answered. */
UCLASS(Abstract)
class UPG2StarChampionshipListPopup : public UPG2TitledPopupWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2ScrollBox* EntriesScrollBox;

	/** Leaves the list for a player's profile. Does nothing without one. */
	static void OpenProfile(APG2HUD& HUD, int32 AccountId, const TCHAR* From, const TCHAR* Event);
	virtual void OnCloseRequested() override;
	/** Lines take turns in color. */
	static FLinearColor GetLineColor(int32 Index);

protected:
	virtual void NativeConstruct() override;
	virtual void NativeDestruct() override;
	virtual void FillEntries() {}
	/** What analytics calls the list. */
	virtual const TCHAR* GetReportName() const { return TEXT(""); }
	UPG2ControllerStarChampionship& GetChampionship() const;
	/** Lines stay in their places when the server has answered. */
	template <typename EntryType>
	EntryType* FindOrAddEntry(int32 Index, UClass* Class)
	{
		if (auto* Entry = Cast<EntryType>(EntriesScrollBox->GetChildAt(Index)))
			return Entry;
		auto* Entry = CreateWidget<EntryType>(this, Class);
		if (Entry)
			EntriesScrollBox->AddChild(Entry);
		return Entry;
	}
	void RemoveEntriesFrom(int32 Index);

private:
	static void Report(APG2HUD& HUD, const TCHAR* Event, const TCHAR* Decision);
};
