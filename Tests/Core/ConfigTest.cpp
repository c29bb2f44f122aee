#include "Core/Clock.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Config/DeviceProfile.h"
#include "Core/Console.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"
#include "Core/OnScreenMessages.h"
#include "Support/Test.h"

namespace
{
/** A project of its own with a configuration. */
class FConfigTest : public testing::Test
{
protected:
	const FString OldProject = FPaths::ProjectDir();
	TArray<FString> Log;

	void SetUp() override
	{
		FPaths::SetProjectDir(FPaths::ProjectSavedDir() + TEXT("Project/"));
		FLog::AddListener([](void* Context, const FLogCategory&, ELogVerbosity::Type, const FString& Line)
			{ static_cast<FConfigTest*>(Context)->Log.Add(Line); },
			this);
	}
	void TearDown() override
	{
		FPaths::SetProjectDir(OldProject);
		FLog::RemoveListener(this);
	}
	void SetDefaults(const TCHAR* Name, const TCHAR* Text)
	{
		ASSERT_TRUE(
			FFileHelper::SaveStringToFile(Text, *(FPaths::ProjectConfigDir() + TEXT("Default") + Name + TEXT(".ini"))));
	}
};

TAutoConsoleVariable<int32> CVarTestDetail(TEXT("r.TestDetail"), 3, TEXT("For the test of device profiles"));
}

TEST_F(FConfigTest, LaysUserSettingsOverTheShippedOnes)
{
	SetDefaults(TEXT("Game"),
		TEXT("; A comment\r\n[PVP]\r\nMaxFriends=50\r\nSpeed = 1.5x \r\nTitle=\" Mr; "
			 "\"\r\nbOn=True\r\n+Assets=A\r\n+Assets=B\r\n[/Script/Game.Thing]\r\nA=B=C\r\n"));
	int32 Friends = 1, Missing = 7;
	float Speed = 0.0f;
	bool bOn = false;
	FString Text;
	TArray<FString> Assets = {TEXT("kept")};
	EXPECT_TRUE(GConfig->GetInt(TEXT("pvp"), TEXT("maxfriends"), Friends, GGameIni));
	EXPECT_EQ(Friends, 50);
	EXPECT_TRUE(GConfig->GetFloat(TEXT("PVP"), TEXT("Speed"), Speed, GGameIni));
	EXPECT_EQ(Speed, 1.5f);
	EXPECT_TRUE(GConfig->GetBool(TEXT("PVP"), TEXT("bOn"), bOn, GGameIni));
	EXPECT_TRUE(bOn);
	EXPECT_TRUE(GConfig->GetString(TEXT("PVP"), TEXT("Title"), Text, GGameIni));
	EXPECT_TEXT(Text, TEXT(" Mr; "));
	EXPECT_TRUE(GConfig->GetString(TEXT("/Script/Game.Thing"), TEXT("A"), Text, GGameIni));
	EXPECT_TEXT(Text, TEXT("B=C"));
	EXPECT_FALSE(GConfig->GetInt(TEXT("PVP"), TEXT("Missing"), Missing, GGameIni));
	EXPECT_EQ(Missing, 7);
	EXPECT_EQ(GConfig->GetArray(TEXT("PVP"), TEXT("Missing"), Assets, GGameIni), 0);
	EXPECT_EQ(Assets, TArray<FString>{TEXT("kept")});

	GConfig->SetInt(TEXT("PVP"), TEXT("MaxFriends"), 60, GGameIni);
	GConfig->SetArray(TEXT("PVP"), TEXT("Assets"), {TEXT("C"), TEXT("D"), TEXT("C")}, GGameIni);
	GConfig->SetString(TEXT("PVP"), TEXT("Title"), TEXT("\"quoted\""), GGameIni);
	GConfig->SetFloat(TEXT("PVP"), TEXT("Speed"), 1e-9f, GGameIni);
	const FString Others[] = {TEXT("two\nlines\r\n[x]\n"), TEXT("C:\\new"), TEXT("\\\"marked\\\""), TEXT(" \\"), TEXT("")};
	for (int32 Index = 0; Index < ARRAY_COUNT(Others); ++Index)
		GConfig->SetString(TEXT("Others"), *FString::FromInt(Index), *Others[Index], GGameIni);
	GConfig->Flush(true, GGameIni); // As if the game began anew.
	for (int32 Index = 0; Index < ARRAY_COUNT(Others); ++Index)
	{
		EXPECT_TRUE(GConfig->GetString(TEXT("Others"), *FString::FromInt(Index), Text, GGameIni));
		EXPECT_TEXT(Text, Others[Index]);
	}
	EXPECT_TRUE(GConfig->GetFloat(TEXT("PVP"), TEXT("Speed"), Speed, GGameIni));
	EXPECT_EQ(Speed, 1e-9f);
	EXPECT_TRUE(GConfig->GetInt(TEXT("PVP"), TEXT("MaxFriends"), Friends, GGameIni));
	EXPECT_EQ(Friends, 60);
	EXPECT_EQ(GConfig->GetArray(TEXT("PVP"), TEXT("Assets"), Assets, GGameIni), 3);
	EXPECT_EQ(Assets, TArray<FString>({TEXT("C"), TEXT("D"), TEXT("C")}));
	EXPECT_TRUE(GConfig->GetString(TEXT("PVP"), TEXT("Title"), Text, GGameIni));
	EXPECT_TEXT(Text, TEXT("\"quoted\""));

	GConfig->RemoveKey(TEXT("PVP"), TEXT("MaxFriends"), GGameIni);
	EXPECT_TRUE(GConfig->GetInt(TEXT("PVP"), TEXT("MaxFriends"), Friends, GGameIni));
	EXPECT_EQ(Friends, 50);
}

TEST_F(FConfigTest, NamesABrokenLine)
{
	SetDefaults(TEXT("Engine"), TEXT("Early=1\n[Good]\nA=1\nnonsense\n[Open\nB=2\n"));
	int32 Value = 0;
	EXPECT_TRUE(GConfig->GetInt(TEXT("Good"), TEXT("B"), Value, GEngineIni));
	ASSERT_EQ(Log.Num(), 3);
	EXPECT_TRUE(Log[0].Contains(TEXT("DefaultEngine.ini:1: ")) && Log[0].EndsWith(TEXT("Early=1"))) << Log[0].ToUtf8();
	EXPECT_TRUE(Log[1].Contains(TEXT("DefaultEngine.ini:4: "))) << Log[1].ToUtf8();
	EXPECT_TRUE(Log[2].Contains(TEXT("DefaultEngine.ini:5: "))) << Log[2].ToUtf8();
}

TEST_F(FConfigTest, AppliesDeviceProfiles)
{
	SetDefaults(TEXT("DeviceProfiles"),
		TEXT("[Low DeviceProfile]\n+CVars=r.TestDetail=1\n+CVars=r.Unknown=1\n[Phone "
			 "DeviceProfile]\nBaseProfileName=Low\n[Loop "
			 "DeviceProfile]\nBaseProfileName=Loop\n+CVars=r.TestDetail=5\n"));
	EXPECT_TRUE(FDeviceProfile::Apply(TEXT("Phone")));
	EXPECT_EQ(CVarTestDetail.GetValueOnGameThread(), 1);
	EXPECT_TRUE(FDeviceProfile::Apply(TEXT("Loop")));
	EXPECT_EQ(CVarTestDetail.GetValueOnGameThread(), 5);
	EXPECT_FALSE(FDeviceProfile::Apply(TEXT("Fridge")));
	EXPECT_TEXT(FDeviceProfile::GetActiveName(), TEXT("Loop"));
}

TEST(OnScreenMessages, ReplaceTheirLineAndFade)
{
	FClock::Stop(FDateTime(2024, 1, 1));
	FOnScreenMessages& Messages = FOnScreenMessages::Get();
	Messages.Clear();
	TArray<FString> Logged;
	FLog::AddListener([](void* Lines, const FLogCategory&, ELogVerbosity::Type, const FString& Line)
		{ static_cast<TArray<FString>*>(Lines)->Add(Line); },
		&Logged);
	Messages.Add(7, 1.0f, FColor::Red, TEXT("again"));
	Messages.Add(5.0f, FColor::Red, TEXT("one"));
	Messages.Add(7, 1.0f, FColor::Red, TEXT("again"));
	ASSERT_EQ(Messages.GetShown().Num(), 2);
	EXPECT_TEXT(Messages.GetShown().Last().Text, TEXT("again"));
	FClock::Advance(FTimespan::FromSeconds(2.0));
	// Nobody has looked in between.
	Messages.Add(7, 1.0f, FColor::Red, TEXT("again"));
	FClock::Advance(FTimespan::FromSeconds(2.0));
	ASSERT_EQ(Messages.GetShown().Num(), 1);
	EXPECT_TEXT(Messages.GetShown()[0].Text, TEXT("one"));
	EXPECT_EQ(Logged, TArray<FString>({TEXT("again"), TEXT("one"), TEXT("again")}));
	FLog::RemoveListener(&Logged);
	FClock::Restart();
}
