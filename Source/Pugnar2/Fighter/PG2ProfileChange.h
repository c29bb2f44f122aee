#pragma once

#include "Fighter/PG2FighterTypes.h"
#include "Object/Delegate.h"

struct FProfileChangedEventArgs
{
	EProfileChangeType ChangeType;
	/** What changed and to what: "Gloves=normal_gloves_5". */
	FString Text;
};

DECLARE_MULTICAST_DELEGATE_OneParam(FOnProfileRecordChanged, const FProfileChangedEventArgs&);

/**
 * Tells who listens to a record that it changed. Listeners belong to the record's place, not to its contents: they stay
 * when another record is copied over this one, and don't come along with a copy.
 */
class FProfileChangedEvent : public FOnProfileRecordChanged
{
public:
	FProfileChangedEvent() = default;
	FProfileChangedEvent(const FProfileChangedEvent&) : FOnProfileRecordChanged() {}
	FProfileChangedEvent& operator=(const FProfileChangedEvent&) { return *this; }

	void Raise(EProfileChangeType ChangeType, const FString& Text) const { Broadcast({ChangeType, Text}); }
};
