#pragma once

class AActor;
struct FIntRect;
struct FPicture;

/** What a camera and its materials do to the finished picture. */
struct FPictureMood
{
	/** 1 leaves no colours. */
	float Desaturation = 0.0f;
	/** How much darker everything gets that is darker than the threshold. */
	float Darkening = 0.0f;
	float DarkeningThreshold = 0.75f;
	/** How much blurs that is further away than the distance, from 0 to 1. */
	float Blur = 0.0f;
	float SharpDistance = 0.0f;
	/** How far colours drift apart at the edges, as a share of the picture, and the share that stays clear. */
	float Fringe = 0.0f;
	float ClearShare = 0.0f;

	bool operator==(const FPictureMood&) const = default;
	/** That of the actor's camera; nothing for an actor without one. */
	static FPictureMood Read(const AActor* ViewTarget);
	/** Colours and light only, of a part of the picture. */
	void ApplyTo(FPicture& Picture, const FIntRect& Area) const;
};
