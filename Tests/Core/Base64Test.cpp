#include "Core/Base64.h"
#include "Support/Test.h"

namespace
{

TArray<uint8> GetBytes(std::string_view Text)
{
	return TArray<uint8>(reinterpret_cast<const uint8*>(Text.data()), static_cast<int32>(Text.size()));
}

}

TEST(Base64, GoesBothWays)
{
	const struct
	{
		std::string_view Plain;
		const TCHAR* Encoded;
	} Cases[] = {
		{"", TEXT("")},
		{"f", TEXT("Zg==")},
		{"fo", TEXT("Zm8=")},
		{"foo", TEXT("Zm9v")},
		{"foobar", TEXT("Zm9vYmFy")},
		{"\xFB\xFF\xFE", TEXT("+//+")},
	};
	for (const auto& Case : Cases)
	{
		TArray<uint8> Decoded;
		EXPECT_TEXT(FBase64::Encode(GetBytes(Case.Plain)), Case.Encoded);
		EXPECT_TRUE(FBase64::Decode(Case.Encoded, Decoded));
		EXPECT_TRUE(Decoded == GetBytes(Case.Plain)) << Case.Plain;
	}
}

TEST(Base64, RefusesOtherTexts)
{
	for (const TCHAR* Text : {TEXT("Zg"), TEXT("Zg= ="), TEXT("Z==="), TEXT("Zm 9"), TEXT("Zm9-")})
	{
		TArray<uint8> Decoded{1};
		EXPECT_FALSE(FBase64::Decode(Text, Decoded)) << FString(Text).ToUtf8();
		EXPECT_TRUE(Decoded.IsEmpty());
	}
}
