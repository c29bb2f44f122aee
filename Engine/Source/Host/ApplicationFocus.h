#pragma once

/**
 * Tells the game whether somebody looks at it, in the order that phones keep: it loses the focus before it is hidden,
 * and is shown again before it has the focus.
 */
class FApplicationFocus
{
public:
	void Set(bool bNewShown, bool bNewFocused);
	bool IsFocused() const { return bFocused; }

private:
	bool bShown = true;
	bool bFocused = true;
};
