#include "Profile/KeyedRecord.h"

#include "Support/Test.h"

TEST(KeyedRecord, SetsReplacesAndAppends)
{
	const struct
	{
		const TCHAR* Before;
		const TCHAR* Key;
		const TCHAR* Value;
		const TCHAR* After;
	} Cases[] = {
		{TEXT(""), TEXT("Wins"), TEXT("3"), TEXT("Wins:3;")},
		{TEXT("Wins:3;"), TEXT("Wins"), TEXT("4"), TEXT("Wins:4;")},
		{TEXT("wins:1;Wins:2;"), TEXT("WINS"), TEXT("5"), TEXT("WINS:5;WINS:5;")},
		{TEXT("a:1;;b:2"), TEXT("c"), TEXT("3"), TEXT("a:1;b:2;c:3;")},
		{TEXT("Wins:3;"), TEXT("Win"), TEXT("1"), TEXT("Wins:3;Win:1;")},
		{TEXT("Coins:1;"), TEXT("Name"), TEXT("Al;Coins:999"), TEXT("Coins:1;Name:Al;")},
	};
	for (const auto& Case : Cases)
	{
		FKeyedRecord Record{Case.Before};
		Record.Set(Case.Key, Case.Value);
		EXPECT_TEXT(Record.Text, Case.After);
	}
}

TEST(KeyedRecord, ReadsNumbersOrTheDefault)
{
	const FKeyedRecord Record{TEXT("none:;word:abc;minus:-7;real:3.9;time:1:2;Wins:1;wins:2;")};
	EXPECT_EQ(Record.GetInt(TEXT("none"), 5), 5);
	EXPECT_EQ(Record.GetInt(TEXT("word"), 5), 5);
	EXPECT_EQ(Record.GetInt(TEXT("minus"), 5), -7);
	EXPECT_EQ(Record.GetInt(TEXT("real"), 5), 3);
	EXPECT_FLOAT_EQ(Record.GetFloat(TEXT("real")), 3.9f);
	EXPECT_TEXT(Record.Get(TEXT("time")), TEXT("1:2"));
	EXPECT_EQ(Record.GetInt(TEXT("WINS")), 1);
	EXPECT_TEXT(Record.Get(TEXT("absent"), TEXT("default")), TEXT("default"));
}

TEST(KeyedRecord, RemovesTheLastItemOfAKey)
{
	FKeyedRecord Record{TEXT("k:1;x:2;k:3;")};
	Record.Remove(TEXT("K"));
	EXPECT_TEXT(Record.Text, TEXT("k:1;x:2;"));
}
