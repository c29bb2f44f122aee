#include "World/PhysicalMaterial.h"

#include "Core/Map.h"
#include "Object/NewObject.h"

UPhysicalMaterial* UPhysicalMaterial::Get(EPhysicalSurface Surface)
{
	static TMap<uint8, UPhysicalMaterial*> Materials;
	UPhysicalMaterial*& Material = Materials.FindOrAdd(Surface);
	if (!Material)
	{
		Material = NewObject<UPhysicalMaterial>();
		Material->SurfaceType = Surface;
		Material->AddToRoot();
	}
	return Material;
}
