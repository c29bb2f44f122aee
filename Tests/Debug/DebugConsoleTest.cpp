#include "Debug/PG2PanelDebugConsole.h"
#include "Profile/PG2PlayerProfile.h"
#include "Support/Test.h"

TEST(DebugConsole, NamesTheExperiment)
{
	UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>();
	EXPECT_TEXT(UPG2PanelDebugConsole::GetABTestLabel(*Profile), "No A/B Test");
	Profile->SetABTest(TEXT("Prices"), 0);
	EXPECT_TEXT(UPG2PanelDebugConsole::GetABTestLabel(*Profile), "Prices (Control)");
	Profile->SetABTest(TEXT("Prices"), 2);
	EXPECT_TEXT(UPG2PanelDebugConsole::GetABTestLabel(*Profile), "Prices (T2)");
}
