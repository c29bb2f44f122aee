/*
 * Checks that damaged PNG data gives an empty picture, and follows a texture's file from being
 * read in the background, through its preparation for drawing, to being forgotten. The second test
 * stops the game clock and moves it by hand, so minutes of neglect pass at once, while the
 * background reading is still awaited in real time.
 */
#include "Core/Clock.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Platform/DrawList.h"
#include "Platform/DrawTexture.h"
#include "Platform/Picture.h"
#include "Platform/PicturesAhead.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

/** A picture from the network can end anywhere. */
TEST(Picture, WhatIsCutOffIsRefused)
{
	FPicture Noise({24, 24});
	for (FColor& Pixel : Noise.Pixels)
		Pixel = FColor(static_cast<uint32>(FMath::Rand()) | 0xFF000000u);
	const FString File = FPaths::ProjectSavedDir() / TEXT("Noise.png");
	IFileManager::Get().MakeDirectory(*FPaths::ProjectSavedDir());
	ASSERT_TRUE(Noise.SavePng(File));
	TArray<uint8> Png;
	ASSERT_TRUE(FFileHelper::LoadFileToArray(Png, *File));

	EXPECT_EQ(FPicture::Decode(Png, TEXT("Noise")).Pixels, Noise.Pixels);
	// Tries each shorter beginning, from no bytes to all but the last, so even one missing byte
	// must be noticed.
	for (int32 Length = 0; Length < Png.Num(); ++Length)
		EXPECT_TRUE(FPicture::Decode(TArray<uint8>(Png.GetData(), Length), TEXT("Noise")).IsEmpty()) << Length;
}

TEST(Picture, IsReadBesideTheGameAndForgottenWhenNobodyLooks)
{
	const FString File = FPaths::ProjectSavedDir() / TEXT("Seen.png");
	IFileManager::Get().MakeDirectory(*FPaths::ProjectSavedDir());
	ASSERT_TRUE(FPicture({8, 8}, FColor::Red).SavePng(File));
	const FTextureRef Texture = FTextureResource::FromFile(File);
	FDrawList List;
	const FDrawVertex Corners[3];
	List.Add(Texture, SE_BLEND_Translucent, {{}, {8, 8}}, Corners, 3);

	// Nothing else here asks for the file at first, so the failing HasAll has to set off the
	// reading. The limit of 20 seconds uses the steady clock, because FClock stands still at the
	// second use.
	const auto IsReadAhead = [&List]
	{
		EXPECT_FALSE(FPicturesAhead::HasAll(List));
		const auto Start = std::chrono::steady_clock::now();
		while (!FPicturesAhead::HasAll(List) && std::chrono::steady_clock::now() - Start < std::chrono::seconds(20))
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
		return FPicturesAhead::HasAll(List);
	};
	ASSERT_TRUE(IsReadAhead());
	FDrawTexture::Prepare(*Texture);
	EXPECT_FALSE(Texture->IsUnread());

	FClock::Stop(FDateTime(2026, 1, 5));
	FDrawTexture::Prepare(*Texture);
	FClock::Advance(FTimespan::FromSeconds(50));
	// Asking for the texture counts as seeing it: the sweep comes 100 seconds after Prepare but
	// only 50 after this. With 120 more it is 170, and the texture is dropped.
	FPicturesAhead::Read({Texture});
	FClock::Advance(FTimespan::FromSeconds(50));
	FTextureResource::ForgetUnseen();
	EXPECT_FALSE(Texture->IsUnread()) << "it will be seen again";
	FClock::Advance(FTimespan::FromSeconds(120));
	FTextureResource::ForgetUnseen();
	EXPECT_TRUE(Texture->IsUnread());

	// Perhaps nobody ever wants what was read.
	ASSERT_TRUE(IsReadAhead());
	// What was read but never prepared outlasts two sweeps 100 seconds apart, and is gone after a
	// gap of 300.
	for (const int32 Seconds : {100, 100, 300})
	{
		FClock::Advance(FTimespan::FromSeconds(Seconds));
		FTextureResource::ForgetUnseen();
		EXPECT_EQ(FPicturesAhead::HasAll(List), Seconds == 100);
	}
	FClock::Restart();
}
