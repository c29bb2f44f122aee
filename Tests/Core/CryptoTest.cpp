#include "Core/Archive/Compression.h"
#include "Core/Crypto/Blowfish.h"
#include "Core/Crypto/Digest.h"
#include "Support/Test.h"

namespace
{
TArray<uint8> Bytes(std::string_view Text)
{
	return TArray<uint8>(reinterpret_cast<const uint8*>(Text.data()), static_cast<int32>(Text.size()));
}
}

TEST(Compression, GrowsUpToItsLimit)
{
	TArray<uint8> Large;
	Large.Init('x', 3'000'000);
	for (const FName Format : {NAME_Zlib, NAME_Gzip})
	{
		TArray<uint8> Packed, Unpacked;
		ASSERT_TRUE(FCompression::CompressMemory(Format, Packed, Large));
		EXPECT_LT(Packed.Num(), 5000);
		EXPECT_TRUE(FCompression::UncompressMemory(Format, Unpacked, Packed, Large.Num()));
		EXPECT_EQ(Unpacked, Large);

		Unpacked = Bytes("kept");
		EXPECT_FALSE(FCompression::UncompressMemory(Format, Unpacked, Packed, Large.Num() - 1));
		EXPECT_FALSE(
			FCompression::UncompressMemory(Format, Unpacked, TArray<uint8>(Packed.GetData(), Packed.Num() - 5)));
		EXPECT_FALSE(FCompression::UncompressMemory(Format, Unpacked, Bytes("no such data")));
		EXPECT_FALSE(FCompression::UncompressMemory(Format, Unpacked, {}));
		EXPECT_EQ(Unpacked, Bytes("kept"));
	}
	TArray<uint8> Packed, Unpacked;
	EXPECT_TRUE(FCompression::CompressMemory(NAME_Zlib, Packed, {}));
	EXPECT_TRUE(FCompression::UncompressMemory(NAME_Zlib, Unpacked, Packed));
	EXPECT_TRUE(Unpacked.IsEmpty());
}

TEST(Digest, AgreesWithPublishedValues)
{
	EXPECT_TEXT(FMD5::HashString(TEXT("")), TEXT("d41d8cd98f00b204e9800998ecf8427e"));
	EXPECT_TEXT(FMD5::HashString(TEXT("abc")), TEXT("900150983cd24fb0d6963f7d28e17f72"));
	uint8 Digest[FSHA1::DigestSize];
	FSHA1::HashBuffer("abc", 3, Digest);
	EXPECT_TEXT(BytesToHexLower(Digest, FSHA1::DigestSize), TEXT("a9993e364706816aba3e25717850c26c9cd0d89d"));
	EXPECT_EQ(FCrc::MemCrc32("123456789", 9), 0xCBF43926u);
	EXPECT_EQ(FCrc::MemCrc32("56789", 5, FCrc::MemCrc32("1234", 4)), 0xCBF43926u);
}

TEST(Blowfish, EncryptsWithPadding)
{
	// The published CBC vector, whose text ends with a zero of its own padding.
	const FBlowfish Cipher(
		{0x01, 0x23, 0x45, 0x67, 0x89, 0xAB, 0xCD, 0xEF, 0xF0, 0xE1, 0xD2, 0xC3, 0xB4, 0xA5, 0x96, 0x87},
		{0xFE, 0xDC, 0xBA, 0x98, 0x76, 0x54, 0x32, 0x10});
	TArray<uint8> Secret, Plain;
	ASSERT_TRUE(Cipher.Encrypt(Bytes("7654321 Now is the time for "), Secret));
	EXPECT_EQ(Secret.Num(), 32);
	EXPECT_TEXT(BytesToHexLower(Secret.GetData(), 24), TEXT("6b77b4d63006dee605b156e27403979358deb9e7154616d9"));
	EXPECT_TRUE(Cipher.Decrypt(Secret, Plain));
	EXPECT_EQ(Plain, Bytes("7654321 Now is the time for "));

	ASSERT_TRUE(Cipher.Encrypt(Bytes("sixteen letters!"), Secret));
	EXPECT_EQ(Secret.Num(), 24);
	EXPECT_FALSE(Cipher.Decrypt(Bytes("not eight"), Plain));
}
