/*
 * Checks how linked accounts are read from JSON and written back, and what the parser makes of
 * empty text.
 */
#include "Core/Json/JsonSerializer.h"
#include "Server/PG2ServerAccount.h"
#include "Support/Test.h"

TEST(LinkedAccounts, ReadWhatTheServerSends)
{
	const TSharedPtr<FJsonObject> Json = ParseJsonObjectText(TEXT(
		"{\"acts\":[{\"nt\":3.9,\"nid\":\"a\"},{\"nt\":257,\"nid\":\"b\"},5,{\"nt\":-1},{\"nt\":3,\"nid\":\"c\"}]}"));
	ASSERT_TRUE(Json);
	FPG2LinkedAccounts Accounts;
	ReadLinkedAccounts(Json->GetArrayField(TEXT("acts")), Accounts);
	// Types are cut to whole numbers of eight bits: 3.9 gives 3, 257 gives 1, -1 gives 255. The
	// bare 5 is skipped, and the later "c" replaces "a" under 3.
	EXPECT_EQ(Accounts.Num(), 3);
	EXPECT_TEXT(Accounts.FindRef(3), TEXT("c"));
	EXPECT_TEXT(Accounts.FindRef(1), TEXT("b"));
	EXPECT_TRUE(Accounts.Contains(255));

	FJsonValue::FArray Written;
	WriteLinkedAccounts(Accounts, Written);
	FPG2LinkedAccounts Again;
	ReadLinkedAccounts(Written, Again);
	// Reading an empty list adds nothing and removes nothing.
	ReadLinkedAccounts({}, Again);
	EXPECT_EQ(Again.Num(), 3);
	EXPECT_TEXT(Again.FindRef(3), TEXT("c"));
}

TEST(LinkedAccounts, AnEmptyTextIsAnEmptyObject)
{
	EXPECT_TRUE(ParseJsonObjectText(TEXT("")));
	EXPECT_FALSE(ParseJsonObjectText(TEXT("[]")));
}
