#include "Object/AssetFiles.h"

#include <gtest/gtest.h>

int main(int Count, char** Arguments)
{
	testing::InitGoogleTest(&Count, Arguments);
	FAssetFiles::Mount(TEXT("Content"));
	return RUN_ALL_TESTS();
}
