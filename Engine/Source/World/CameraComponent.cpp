#include "World/CameraComponent.h"

void UCameraComponent::GetCameraView(float DeltaTime, FMinimalViewInfo& OutView)
{
	OutView = {GetComponentLocation(), GetComponentRotation(), FieldOfView};
}
