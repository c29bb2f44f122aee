#include "Core/Json/JsonSerializer.h"
#include "Support/Test.h"

namespace
{
TSharedPtr<FJsonObject> Parse(const FString& Text)
{
	TSharedPtr<FJsonObject> Object;
	FJsonSerializer::Deserialize(TJsonReaderFactory<>::Create(Text), Object);
	return Object;
}

FString Condense(const TSharedPtr<FJsonObject>& Object)
{
	FString Text;
	FJsonSerializer::Serialize(Object, TJsonWriterFactory<TCHAR, TCondensedJsonPrintPolicy<TCHAR>>::Create(&Text));
	return Text;
}
}

TEST(Json, KeepsOrderCaseAndWholeNumbers)
{
	const TCHAR* Text =
		TEXT("{\"b\":9223372036854775807,\"B\":18446744073709551615,\"a\":[0.1,-7,true,null,\"\u00e9\\n\"],\"\":{}}");
	const TSharedPtr<FJsonObject> Object = Parse(Text);
	ASSERT_TRUE(Object);
	EXPECT_TEXT(Condense(Object), Text);
	EXPECT_EQ(Object->GetInt64Field(TEXT("b")), MAX_int64);
	EXPECT_TEXT(Object->GetStringField(TEXT("B")), TEXT("18446744073709551615"));
	EXPECT_EQ(Object->GetArrayField(TEXT("A")).Num(), 5);

	Object->SetNumberField(TEXT("b"), 5.0);
	Object->RemoveField(TEXT("a"));
	EXPECT_TEXT(Condense(Object), TEXT("{\"b\":5,\"B\":18446744073709551615,\"\":{}}"));
}

TEST(Json, ReadsRealNumbersExactly)
{
	const TSharedPtr<FJsonObject> Object =
		Parse(TEXT("{\"a\":[0e97,0.0e50,-0,1e-999,9e308,4.9e-324,0.1,1E3,123456789012345678901]}"));
	ASSERT_TRUE(Object);
	const double Numbers[] = {
		0.0, 0.0, 0.0, 0.0, std::numeric_limits<double>::max(), 4.9e-324, 0.1, 1000.0, 123456789012345678901.0};
	for (int32 Index = 0; Index < static_cast<int32>(std::size(Numbers)); ++Index)
		EXPECT_EQ(Object->GetArrayField(TEXT("a"))[Index]->AsNumber(), Numbers[Index]) << Index;
}

TEST(Json, ConvertsBetweenKinds)
{
	const TSharedPtr<FJsonObject> Object =
		Parse(TEXT("{\"number\":-2.75,\"whole\":3000000000,\"text\":\" 12.5 "
				   "\",\"word\":\"Yes\",\"yes\":true,\"no\":null,\"list\":[1],\"inner\":{\"x\":1}}"));
	ASSERT_TRUE(Object);
	const struct
	{
		const TCHAR* Name;
		double Number;
		int32 Whole;
		bool bValue;
		const TCHAR* Text;
		bool bIsNumber;
	} Cases[] = {
		{TEXT("number"), -2.75, -2, true, TEXT("-2.75"), true},
		{TEXT("whole"), 3e9, MAX_int32, true, TEXT("3000000000"), true},
		{TEXT("text"), 12.5, 12, true, TEXT(" 12.5 "), true},
		{TEXT("word"), 0.0, 0, true, TEXT("Yes"), false},
		{TEXT("yes"), 1.0, 1, true, TEXT("true"), true},
		{TEXT("no"), 0.0, 0, false, TEXT(""), false},
		{TEXT("list"), 0.0, 0, false, TEXT(""), false},
		{TEXT("missing"), 0.0, 0, false, TEXT(""), false},
	};
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(FString(Case.Name).ToUtf8());
		EXPECT_EQ(Object->GetNumberField(Case.Name), Case.Number);
		EXPECT_EQ(Object->GetIntegerField(Case.Name), Case.Whole);
		EXPECT_EQ(Object->GetBoolField(Case.Name), Case.bValue);
		EXPECT_TEXT(Object->GetStringField(Case.Name), Case.Text);
		double Kept = 77.0;
		EXPECT_EQ(Object->TryGetNumberField(Case.Name, Kept), Case.bIsNumber);
		EXPECT_EQ(Kept, Case.bIsNumber ? Case.Number : 77.0);
	}
	int32 Small = 77;
	EXPECT_FALSE(Object->TryGetNumberField(TEXT("whole"), Small));
	EXPECT_EQ(Small, 77);
	EXPECT_EQ(Object->GetObjectField(TEXT("inner"))->GetIntegerField(TEXT("X")), 1);
	EXPECT_EQ(Object->GetObjectField(TEXT("list"))->Values.Num(), 0);
	EXPECT_EQ(Object->GetArrayField(TEXT("inner")).Num(), 0);
}

TEST(Json, NamesThePlaceOfAFault)
{
	const struct
	{
		FString Text;
		const TCHAR* Place;
	} Cases[] = {
		{TEXT("{\n\t\"a\": 1,\n\t\"b\" 2\n}"), TEXT("line 3, column 6: ")},
		{TEXT("{\"a\":1} x"), TEXT("line 1, column 9: ")},
		{TEXT(""), TEXT("line 1, column 1: ")},
		{FString::ChrN(100000, '['), TEXT("line 1, column 258: ")},
		{TEXT("{\"a\":1e999}"), TEXT("line 1, column 6: ")},
		{FString(std::wstring_view(L"{\"a\":1}\0x", 9)), TEXT("line 1, column 9: ")},
	};
	for (const auto& Case : Cases)
	{
		const TSharedRef<TJsonReader<>> Reader = TJsonReaderFactory<>::Create(Case.Text);
		TSharedPtr<FJsonValue> Value;
		EXPECT_FALSE(FJsonSerializer::Deserialize(Reader, Value));
		EXPECT_TRUE(Reader->GetErrorMessage().StartsWith(Case.Place)) << Reader->GetErrorMessage().ToUtf8();
	}
}

TEST(Json, FindsABrokenNameAsItIsShown)
{
	TSharedPtr<FJsonObject> Object;
	ASSERT_TRUE(FJsonSerializer::Deserialize(TJsonReaderFactory<>::CreateFromUtf8("{\"a\xff\":1}"), Object));
	for (const auto& [Name, Value] : Object->Values)
		EXPECT_EQ(Object->GetIntegerField(Name), 1);
	EXPECT_TEXT(Condense(Object), TEXT("{\"a\uFFFD\":1}"));
}

TEST(Json, WritesStepByStep)
{
	FString Text;
	const TSharedRef<TJsonWriter<>> Writer = TJsonWriterFactory<>::Create(&Text);
	Writer->WriteObjectStart();
	Writer->WriteValue(TEXT("name"), TEXT("Ann"));
	Writer->WriteArrayStart(TEXT("wins"));
	Writer->WriteValue(3);
	Writer->WriteValue(std::nan(""));
	Writer->WriteArrayEnd();
	EXPECT_FALSE(Writer->Close());
	Writer->WriteObjectEnd();
	EXPECT_TRUE(Writer->Close());
	EXPECT_TEXT(Text, TEXT("{\n\t\"name\": \"Ann\",\n\t\"wins\": [\n\t\t3,\n\t\tnull\n\t]\n}"));
}

TEST(Json, AMissingObjectCanBeWalked)
{
	const TSharedPtr<FJsonObject> Object = Parse(TEXT("{\"text\":\"none\"}"));
	for (const TCHAR* Name : {TEXT("text"), TEXT("missing")})
	{
		for (const auto& Member : Object->GetObjectField(Name)->Values)
			ADD_FAILURE() << Member.Key.ToUtf8();
	}
	Object->GetObjectField(TEXT("missing"))->SetBoolField(TEXT("lost"), true);
	EXPECT_TRUE(Object->GetObjectField(TEXT("missing"))->Values.IsEmpty());
}
