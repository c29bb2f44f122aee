#include "Core/Json/JsonObject.h"
#include "Social/PG2GiftData.h"
#include "Support/Test.h"

TEST(GiftData, SurvivesTheProfile)
{
	FJsonObject Json;
	Json.SetStringField(TEXT("r"), TEXT("Coins 100"));
	Json.SetNumberField(TEXT("ts"), 1.7e9);
	Json.SetNumberField(TEXT("t"), 300);
	const FPG2GiftData Gift = GiftRecordFromJson(*GiftRecordToJson(GiftRecordFromJson(Json)));
	EXPECT_TEXT(Gift.Reward, TEXT("Coins 100"));
	EXPECT_EQ(Gift.Time, 1700000000);
	EXPECT_EQ(Gift.Granted, 44);
	EXPECT_EQ(Gift.SenderAccountId, 0);
}
