#pragma once

#include "Object/DelegateMacros.h"
#include "Object/StrongObjectPtr.h"

class UTWTextField;

DECLARE_DELEGATE_OneParam(FTWTextEntered, const FString&);

/** Lets a screen ask the player for a name. */
class FTWTextEntry : FNoncopyable
{
public:
	FTWTextEntry() = default;
	~FTWTextEntry();

	/** Characters; what would be longer isn't taken at all. */
	static constexpr int32 MaxLength = 15;
	/** Nothing comes when the player cancels. */
	FTWTextEntered OnTextEntered;
	/** With every letter. */
	FTWTextEntered OnTextTyped;

	/** The placeholder is seen as long as there is no text. A second call changes nothing while the first is open. */
	void Show(UObject* Context, const FString& Placeholder);
	/** For a screen that shows the text itself: nothing is seen but what it does with `OnTextTyped`. */
	void Listen(UObject* Context, const FString& Text);
	void Close();
	bool IsShown() const;
	/** Where the player writes: how many letters stand before it. */
	int32 GetCaret() const;

private:
	TStrongObjectPtr<UTWTextField> Field;

	void Open(UObject* Context, const FString& Placeholder, const FString& Text);
};
