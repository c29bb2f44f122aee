#include "Profile/PlayerProfileKeys.h"

#include "Career/PG2CareerTypes.h"
#include "Core/Json/JsonSerializer.h"
#include "Profile/PlayerProfileData.h"

#include "Support/Test.h"

#include <fstream>
#include <regex>
#include <sstream>

namespace
{
TSharedPtr<FJsonObject> Parse(const char* Text)
{
	TSharedPtr<FJsonObject> Object;
	EXPECT_TRUE(FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8(Text), Object)) << Text;
	return Object;
}

std::string Print(const TSharedPtr<FJsonObject>& Object)
{
	FString Text;
	FJsonSerializer::Serialize(Object, TJsonWriterFactory<TCHAR, TCondensedJsonPrintPolicy<TCHAR>>::Create(&Text));
	return Text.ToUtf8();
}

TSharedPtr<FJsonObject> Write(const FPlayerProfileData& Data)
{
	const TSharedPtr<FJsonObject> Saved = MakeShared<FJsonObject>();
	FPlayerProfileKeys::Write(Data, *Saved);
	return Saved;
}

FPlayerProfileData Read(const TSharedPtr<FJsonObject>& Saved)
{
	FPlayerProfileData Data;
	FPlayerProfileKeys::Read(Data, *Saved);
	return Data;
}

/** A value of the same kind that no other member has and that survives its way through a text. */
TSharedPtr<FJsonValue> MakeRich(const FString& Key, const FJsonValue& Plain, int32 Number)
{
	switch (Plain.GetType())
	{
	case EJson::Boolean:
		return MakeShared<FJsonValueBoolean>(!Plain.AsBool());
	case EJson::Number:
		return MakeShared<FJsonValueNumber>(Key == TEXT("vi") || Key == TEXT("vpr") ? 0 : Number % 120 + 1);
	case EJson::Object:
	{
		const TSharedPtr<FJsonObject> Rich = MakeShared<FJsonObject>();
		for (const auto& [Name, Value] : Plain.AsObject()->Values)
			Rich->SetField(Name, MakeRich(Name, *Value, ++Number));
		return MakeShared<FJsonValueObject>(Rich);
	}
	case EJson::String:
		// Numbers, because some of the texts are lists of them.
		return MakeShared<FJsonValueString>(Plain.AsString() == TEXT(",")
				? FString::Printf(TEXT("1,0,%d,"), Key.StartsWith(TEXT("CPS")) ? 1 : Number)
				: Key == TEXT("SLS") ? FString(TEXT("deck;7;reward"))
									 : FString::Printf(TEXT("ąę \"%d\":;"), Number));
	default:
		return FJsonValue::Null();
	}
}

TSharedPtr<FJsonObject> MakeRichProfile()
{
	const TSharedPtr<FJsonObject> Rich = MakeShared<FJsonObject>();
	const TSharedPtr<FJsonObject> Plain = Write({});
	int32 Number = 0;
	for (const auto& [Key, Value] : Plain->Values)
		Rich->SetField(Key, MakeRich(Key, *Value, ++Number));
	Rich->SetNumberField(TEXT("v"), FPlayerProfileKeys::Version);
	Rich->SetNumberField(TEXT("r"), MAX_uint64);
	Rich->SetNumberField(TEXT("MUDID"), (1ull << 53) + 1);
	Rich->SetNumberField(TEXT("CPSUN"), 1);
	return Rich;
}
}

TEST(PlayerProfileKeys, EveryMemberSurvivesUnderItsKey)
{
	const TSharedPtr<FJsonObject> Rich = MakeRichProfile();
	const TSharedPtr<FJsonObject> Written = Write(Read(Rich));
	for (const auto& [Key, Value] : Rich->Values)
	{
		if (Key == TEXT("TLOF"))
			continue; // Offers that are over may begin anew with the next start.
		const TSharedPtr<FJsonObject> Expected = MakeShared<FJsonObject>(), Actual = MakeShared<FJsonObject>();
		Expected->SetField(Key, Value);
		Actual->SetField(Key, Written->TryGetField(Key));
		EXPECT_EQ(Print(Actual), Print(Expected));
	}
}

TEST(PlayerProfileKeys, EveryMemberHasOne)
{
	const auto Read = [](const char* File)
	{ return (std::ostringstream() << std::ifstream(std::string("Source/Pugnar2/Profile/") + File).rdbuf()).str(); };
	const std::string Members = Read("PlayerProfileData.h");
	const std::string Keys = Read("PlayerProfileKeys.cpp") + Read("PlayerProfileCodec.cpp");
	const std::regex Member(R"(\n\t(?!static)[\w:<>, ]+ (\w+)(\[\w+\])?( = [^;]*|\{[^;]*\})?;)");
	int32 Count = 0;
	for (std::sregex_iterator It(Members.begin(), Members.end(), Member), End; It != End; ++It, ++Count)
		EXPECT_TRUE(std::regex_search(Keys, std::regex("\\b" + It->str(1) + "\\b"))) << It->str(1) << " is lost.";
	EXPECT_GT(Count, 150);
}

TEST(PlayerProfileKeys, MapsAndOwnedItemsSurvive)
{
	FPlayerProfileData Data;
	Data.OwnedItemCounts = {{TEXT("bronze"), 3}};
	Data.NamedFlags = {{TEXT("seen"), true}, {TEXT("unseen"), false}};
	Data.NamedRecords = {{TEXT("offer"), {TEXT("shown:2;")}}, {TEXT("only looked for"), {}}};
	Data.OfferCounters = {{TEXT("offer"), MAX_int64}};
	Data.Store.Prices = {{TEXT("A"), 4.99f}};
	Data.Store.Subscriptions.Add(
		TEXT("vip"), {.ProductId = TEXT("vip.month"), .ValidUntil = 1700000000, .bValid = true, .LastGrantDay = 19000});

	const std::string Text = Print(Write(Data));
	EXPECT_NE(Text.find(R"("CDC":"bronze,3;")"), std::string::npos);
	EXPECT_NE(Text.find(R"("LBDS":{"seen":1,"unseen":0})"), std::string::npos);
	EXPECT_NE(Text.find(R"("OFD":{"offer":"shown:2;"})"), std::string::npos);
	EXPECT_NE(Text.find(R"("OFC":{"offer":9223372036854775807})"), std::string::npos);
	EXPECT_EQ(Print(Write(Read(Parse(Text.c_str())))), Text);
}

TEST(PlayerProfileKeys, MissingKeysKeepWhatIsThereExceptForSome)
{
	FPlayerProfileData Data;
	Data.Coins = 500;
	Data.Condition = Data.MaxCondition = 9;
	Data.FreeRefills = 2;
	Data.LotteryDrawState = {TEXT("reward"), TEXT("deck"), 4};
	Data.OwnedItemCounts = {{TEXT("bronze"), 3}};
	Data.OfferCounters = {{TEXT("offer"), 1}};
	Data.OfferPurchases = {{TEXT("offer"), 1}};

	FPlayerProfileKeys::Read(Data, *Parse("{}"));
	EXPECT_EQ(Data.Coins, 500);
	EXPECT_EQ(Data.Condition, 3);
	EXPECT_EQ(Data.MaxCondition, 3);
	EXPECT_EQ(Data.FreeRefills, 0);
	EXPECT_TRUE(Data.LotteryDrawState.DeckName.IsEmpty());
	EXPECT_TRUE(Data.OwnedItemCounts.IsEmpty());
	EXPECT_TRUE(Data.OfferCounters.IsEmpty());
	EXPECT_EQ(Data.OfferPurchases.Num(), 1);
}

TEST(PlayerProfileKeys, OlderFilesHavePaidForTheNightWithTheDay)
{
	FPlayerProfileData Data = Read(Parse(R"({"CPSU": "0,1,"})"));
	const auto IsOpen = [&Data](int32 Place)
	{ return Data.SideEventsUnlocked.IsValidIndex(Place) && Data.SideEventsUnlocked[Place] != 0; };
	EXPECT_TRUE(IsOpen(1));
	EXPECT_TRUE(IsOpen(FirstPremiumStageOfNight + 1));
	EXPECT_FALSE(IsOpen(FirstPremiumStageOfNight));
	// Once, and not for what is paid for from now on.
	Data.SideEventsUnlocked[0] = 1;
	Data = Read(Write(Data));
	EXPECT_FALSE(IsOpen(FirstPremiumStageOfNight));
}

TEST(PlayerProfileKeys, ConvertsWhatIsntAsWritten)
{
	const FPlayerProfileData Data = Read(Parse(
		R"({"g":1.9,"d":-1.9,"sut":1e30,"vp":-5,"bc":"12","vi":5,"r":7,"SLS":"a","CS":7,"t":[1],"HPRP":1,"E":3,"TSS":12.5})"));
	EXPECT_EQ(Data.Coins, 1);
	EXPECT_EQ(Data.Gems, -1);
	EXPECT_EQ(Data.StandUpTickets, MAX_int32);
	EXPECT_EQ(Data.VipPoints, 0u);
	EXPECT_EQ(Data.BoxerContracts, 12);
	EXPECT_EQ(Data.VipLevel, 1);
	EXPECT_TRUE(Data.MenuMarks.bRateUsFlagsKnown);
	EXPECT_TEXT(Data.LotteryDrawState.DeckName, TEXT("a"));
	EXPECT_TRUE(Data.bCompareAccountDate);
	EXPECT_TEXT(Data.Email, TEXT("3"));
	// From before the score had a key of its own.
	EXPECT_EQ(Data.TournamentResult.Score, 12);
	EXPECT_DOUBLE_EQ(Data.SessionTime, 12.5);
}

TEST(PlayerProfileKeys, UpgradesEveryVersion)
{
	const struct
	{
		const char* Before;
		const char* After;
	} Cases[] = {
		{R"({})", R"({"v":8})"},
		{R"({"v":9,"t":"1.2"})", R"({"v":9,"t":"1.2"})"},
		{R"({"v":-1,"t":"1.2"})", R"({"v":-1,"t":"1.2"})"},
		{R"({"F1":{"F":{"a":{"S":["PlainItem41","","Normal_gloves_3","normal_gloves_3","normal_shoes_4"]}}}})",
			R"({"F1":{"F":{"a":{"S":["hair_16","","Normal_gloves_3","normal_gloves_5","normal_shoes_5"]}}},"v":8})"},
		{R"({"v":2,"F1":{"F":{"a":{"S":["normal_gloves_3"]}}}})",
			R"({"v":8,"F1":{"F":{"a":{"S":["normal_gloves_3"]}}}})"},
		{R"({"v":3,"F1":{"F":{"b":{"S":{"L":-5,"R":[10,20,12],"S":7}}}}})",
			R"({"v":8,"F1":{"F":{"b":{"S":{"L":0,"R":42,"S":7}}}}})"},
		{R"({"v":4,"F1":{"F":{"b":{"S":{"L":-5}}}}})", R"({"v":8,"F1":{"F":{"b":{"S":{"L":-5}}}}})"},
		{R"({"v":5,"t":"4.0.2"})", R"({"v":8,"t":{"P0":4,"P1":0,"P2":2,"P43":-1,"P44":-1,"P45":-1}})"},
		{R"({"v":6,"t":["4*9","2*5","x"]})", R"({"v":8,"t":{"P4":4,"P2":5}})"},
		{R"({"v":7,"FCT":"1,","F1":{"F":{"FCT":[1,3]}}})", R"({"v":8,"FCT":"1,3,","F1":{"F":{}}})"},
	};
	for (const auto& Case : Cases)
	{
		const TSharedPtr<FJsonObject> Saved = Parse(Case.Before);
		FPlayerProfileKeys::Upgrade(*Saved);
		EXPECT_EQ(Print(Saved), Case.After);
	}
}
