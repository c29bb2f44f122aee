#pragma once

#include "Scene/SceneMesh.h"

/** Meshes that the build has already made of their descriptions, which takes a moment each. */
class FMeshFile
{
public:
	/** Null when there is none that was made of this source. */
	static FSceneMeshRef Load(const TCHAR* Kind, const FString& MeshName, uint32 Source);
	/** Into a content folder. */
	static bool Save(
		const FString& Folder, const TCHAR* Kind, const FString& MeshName, uint32 Source, const FSceneMesh& Mesh);
};
