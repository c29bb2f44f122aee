#include "Core/Console.h"

#include <gtest/gtest.h>

static TAutoConsoleVariable<float> TestScale(TEXT("test.Scale"), 1.5f);

TEST(Console, SetsVariablesAndRunsCommands)
{
	IConsoleManager& Console = IConsoleManager::Get();
	EXPECT_EQ(TestScale.GetValueOnGameThread(), 1.5f);
	EXPECT_TRUE(Console.ProcessUserConsoleInput(TEXT(" TEST.scale 3 ")));
	EXPECT_EQ(TestScale.GetValueOnGameThread(), 3.0f);
	Console.ProcessUserConsoleInput(TEXT("test.scale 1.5"));

	TArray<FString> Given;
	Console.RegisterConsoleCommand(TEXT("test.Once"), [&](const TArray<FString>& Arguments) {
		Given = Arguments;
		Console.UnregisterConsoleCommand(TEXT("test.Once"));
	});
	EXPECT_TRUE(Console.ProcessUserConsoleInput(TEXT("test.Once a  b")));
	EXPECT_EQ(Given, TArray<FString>({TEXT("a"), TEXT("b")}));
	EXPECT_FALSE(Console.ProcessUserConsoleInput(TEXT("test.Once")));
	EXPECT_EQ(Console.GetInt(TEXT("test.Unknown")), 0);
}
