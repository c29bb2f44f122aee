#pragma once

class AActor;
struct FPicture;

/** What the materials of a camera do to its finished picture. */
struct FPictureMood
{
	/** 1 leaves no colours. */
	float Desaturation = 0.0f;
	/** How much darker everything gets that is darker than the threshold. */
	float Darkening = 0.0f;
	float DarkeningThreshold = 0.75f;

	/** That of the actor's camera; nothing for an actor without one. */
	static FPictureMood Read(const AActor* ViewTarget);
	void ApplyTo(FPicture& Picture) const;
};
