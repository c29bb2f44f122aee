#include "Core/Files/FileHelper.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Platform/Picture.h"

#include <gtest/gtest.h>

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
	for (int32 Length = 0; Length < Png.Num(); ++Length)
		EXPECT_TRUE(FPicture::Decode(TArray<uint8>(Png.GetData(), Length), TEXT("Noise")).IsEmpty()) << Length;
}
