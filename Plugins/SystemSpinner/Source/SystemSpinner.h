#pragma once

#include "Core/Modules/ModuleManager.h"
#include "Core/Vector.h"
#include "Object/Delegate.h"

class UCanvas;
class UGameViewportClient;

/** A turning wheel above the game, while the player has to wait. */
class FSystemSpinner : public IModuleInterface
{
public:
	/** What the next one is shown with, in pixels; the position is that of its centre. */
	int32 PosX = 0;
	int32 PosY = 0;
	int32 Size = 1;
	int32 DefaultPosX = 0;
	int32 DefaultPosY = 0;
	int32 DefaultSize = 1;

	static FSystemSpinner& Get();
	virtual void StartupModule() override;
	virtual void ShutdownModule() override { Hide(); }

	/** One that is there already stays as it is. */
	void Show();
	void Hide();
	bool IsVisible() const { return bVisible; }

private:
	FVector2D ShownPosition;
	float ShownSize = 0.0f;
	bool bVisible = false;
	FDelegateHandle DrawHandle;

	void Draw(UCanvas* Canvas);
};
