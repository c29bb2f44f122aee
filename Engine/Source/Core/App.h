#pragma once

/** How the program runs. */
class FApp
{
public:
	/** Nobody sits at the screen: a test or a play. What greets people is left out. */
	static bool IsUnattended() { return bUnattended; }
	static void SetUnattended(bool bNewUnattended) { bUnattended = bNewUnattended; }

private:
	inline static bool bUnattended = true;
};
