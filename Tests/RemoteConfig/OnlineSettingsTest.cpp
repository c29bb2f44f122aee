#include "Core/Json/JsonObject.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/Test.h"

namespace
{
UPG2ControllerOnlineSettings* MakeSettings(std::initializer_list<TPair<const TCHAR*, const TCHAR*>> Sections)
{
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
	for (const auto& [Name, Text] : Sections)
		Settings->GetStore().SetSectionFromText(Name, Text);
	return Settings;
}
}

TEST(OnlineSettings, ReadsEveryKindOfValue)
{
	const UPG2ControllerOnlineSettings* Settings = MakeSettings({{TEXT("Shop_Config_New"),
		TEXT("{\"Rate\":-2.9,\"Text\":\"12.5\",\"On\":\"true\",\"List\":[1],\"Empty\":\"\",\"Nothing\":null}")}});

	const struct
	{
		const TCHAR* Key;
		const TCHAR* Text;
		float Number;
		int32 Whole;
		bool bValue;
	} Cases[] = {
		{TEXT("rate"), TEXT("-2.9"), -2.9f, -2, true},
		{TEXT("Text"), TEXT("12.5"), 12.5f, 12, true},
		{TEXT("On"), TEXT("true"), 0.0f, 0, true},
		{TEXT("List"), TEXT(""), 0.0f, 0, false},
		{TEXT("Empty"), TEXT("default"), 7.5f, 7, true},
		{TEXT("Nothing"), TEXT("default"), 7.5f, 7, true},
		{TEXT("Missing"), TEXT("default"), 7.5f, 7, true},
	};
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(FString(Case.Key).ToUtf8());
		const FString Section = TEXT("shop.Config New");
		EXPECT_TEXT(Settings->GetString(Case.Key, Section, TEXT("default")), Case.Text);
		EXPECT_EQ(Settings->GetFloat(Case.Key, Section, 7.5f), Case.Number);
		EXPECT_EQ(Settings->GetInt(Case.Key, Section, 7), Case.Whole);
		EXPECT_EQ(Settings->GetBool(Case.Key, Section, true), Case.bValue);
	}

	FString Text = TEXT("before");
	EXPECT_FALSE(Settings->TryGetString(TEXT("Missing"), TEXT("Shop_Config_New"), Text));
	EXPECT_TEXT(Text, TEXT("before"));
}

TEST(OnlineSettings, SplitsListsAndTables)
{
	const UPG2ControllerOnlineSettings* Settings = MakeSettings({
		{TEXT("Gym"), TEXT("{\"Prices\":\" 5, x,,7 \",\"Names\":\"a;b\"}")},
		{TEXT("AllResources"),
			TEXT("{\"GymCount\":\"2\",\"Gym_00\":\"First\",\"Gym_01\":\"\",\"Gym_10\":\"Last\",\"Limit\":1}")},
		{TEXT("AllResources_Override"), TEXT("{\"GymCount\":11}")},
		{TEXT("Packs"), TEXT("{\"Items\":[{\"Id\":1},{\"Id\":2}]}")},
		{TEXT("Packs3"), TEXT("{\"Other\":[]}")},
		{TEXT("Packs9"), TEXT("{\"Items\":[{\"Id\":3}]}")},
	});

	EXPECT_EQ(Settings->GetIntArray(TEXT("Prices"), TEXT("Gym")), (TArray<int32>{5, 0, 7}));
	EXPECT_EQ(Settings->GetIntArray(TEXT("Missing"), TEXT("Gym"), TEXT("1,2")), (TArray<int32>{1, 2}));
	EXPECT_TEXT(Settings->GetStringFromList(TEXT("Names"), TEXT("Gym"), 1, TEXT("?"), TEXT(";")), TEXT("b"));
	EXPECT_TEXT(Settings->GetStringFromList(TEXT("Names"), TEXT("Gym"), 2, TEXT("?"), TEXT(";")), TEXT("?"));
	EXPECT_EQ(Settings->GetIntFromList(TEXT("Prices"), TEXT("Gym"), 3, -1), -1);

	EXPECT_EQ(Settings->GetResourceUIDs(TEXT("Gym")), (TArray<FString>{TEXT("First"), TEXT("Last")}));
	EXPECT_EQ(Settings->GetIntWithOverride(TEXT("Limit"), TEXT("allresources")), 1);
	EXPECT_EQ(Settings->GetIntWithOverride(TEXT("GymCount"), TEXT("Gym"), 3), 3);

	TArray<TSharedPtr<FJsonObject>> Items;
	Settings->CollectSectionItems(TEXT("Packs"), Items);
	ASSERT_EQ(Items.Num(), 3);
	EXPECT_EQ(Items[2]->GetIntegerField(TEXT("Id")), 3);
}

TEST(OnlineSettings, ReadsVectors)
{
	const struct
	{
		const TCHAR* Text;
		FVector Expected;
	} Cases[] = {
		{TEXT("Z=3 X=1.5 Y=-2"), FVector(1.5f, -2.0f, 3.0f)},
		{TEXT("1.5, -2,3"), FVector(1.5f, -2.0f, 3.0f)},
		{TEXT("1,2"), FVector(9.0f, 9.0f, 9.0f)},
	};
	for (const auto& Case : Cases)
	{
		FVector Vector(9.0f, 9.0f, 9.0f);
		UPG2ControllerOnlineSettings::ParseVectorText(Case.Text, Vector);
		EXPECT_EQ(Vector, Case.Expected) << FString(Case.Text).ToUtf8();
	}
}
