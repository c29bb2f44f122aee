#include "Controllers/CacheTextureContainer.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Object/GarbageCollection.h"
#include "Support/Test.h"
#include "UI/Canvas/Texture2D.h"

TEST(TextureCache, KeepsAPictureForLaterRuns)
{
	FPicture Picture({3, 2}, FColor::Red);
	Picture.Pixels[4] = FColor::Blue;
	{
		UCacheTextureContainer* Container = UCacheTextureContainer::GetOrCreate(TEXT("Gloves"));
		EXPECT_FALSE(Container->IsOnDisk());
		EXPECT_EQ(UCacheTextureContainer::GetOrCreate(TEXT("gloves")), Container);
		Container->SetTexture(UTexture2D::CreateTransient(Picture), 1234567890123, 7, true);
		EXPECT_TRUE(Container->IsOnDisk());
	}
	CollectGarbage();

	UCacheTextureContainer* Container = UCacheTextureContainer::GetOrCreate(TEXT("Gloves"));
	EXPECT_FALSE(Container->GetTexture());
	EXPECT_TRUE(Container->IsOnDisk());
	EXPECT_EQ(Container->GetSourceStamp(), 1234567890123);
	Container->LoadIfNeeded();
	ASSERT_TRUE(Container->GetTexture());
	EXPECT_EQ(Container->GetTexture()->Resource->GetPicture().At(1, 1), FColor::Blue);
}

TEST(TextureCache, RefusesDamagedFiles)
{
	UCacheTextureContainer* Container = UCacheTextureContainer::GetOrCreate(TEXT("Boots"));
	Container->SetTexture(UTexture2D::CreateTransient(FPicture({4, 4}, FColor::Green)), 1, 2, true);
	const FString File = FPaths::ProjectSavedDir() + TEXT("Cache/Default/Boots");
	TArray<uint8> Whole;
	ASSERT_TRUE(FFileHelper::LoadFileToArray(Whole, *File));
	EXPECT_TRUE(Container->LoadFromDisk());
	const FColor Green = FColor::Green;
	for (int32 Pixel = 1; Pixel <= 16; ++Pixel)
		EXPECT_EQ(std::memcmp(Whole.GetData() + Whole.Num() - Pixel * 4, &Green, 4), 0) << "They are kept as they are.";

	// Behind the length of "ctc", its letters and their end.
	constexpr int32 VersionPlace = 8;
	EXPECT_EQ(Whole[VersionPlace], 5);
	for (const uint8 OtherVersion : {4, 6})
	{
		TArray<uint8> Other = Whole;
		Other[VersionPlace] = OtherVersion;
		FFileHelper::SaveArrayToFile(Other, *File, EFileSafety::Program);
		EXPECT_FALSE(Container->LoadFromDisk());
	}
	for (int32 Place = 0; Place < Whole.Num(); ++Place)
	{
		TArray<uint8> Damaged = Whole;
		Damaged[Place] ^= 0x80;
		FFileHelper::SaveArrayToFile(Damaged, *File, EFileSafety::Program);
		Container->LoadFromDisk();
	}
	FFileHelper::SaveArrayToFile(TArray<uint8>(Whole.GetData(), Whole.Num() - 1), *File);
	EXPECT_FALSE(Container->LoadFromDisk());
}
