#pragma once

#include "Core/CoreTypes.h"

/** Moves a list: with the finger, on its own when the finger has let go, or softly to where someone wants it. */
class FScrollMotion
{
public:
	/** What slows a list down that moves on its own: a part of its speed, and a fixed amount, both a second. The same
	 * for all lists. */
	static inline float FrictionCoefficient = 2.0f;
	static inline float StaticVelocityDrag = 100.0f;

	/** How quickly a soft movement comes near its end. */
	float InterpSpeed = 15.0f;

	float GetOffset() const { return Offset; }
	/** The largest offset, with which the last of the list is seen. */
	float GetEnd() const { return End; }
	void SetEnd(float NewEnd);

	/** The finger holds the list, which stops for it. */
	void Grab();
	void Drag(float Distance);
	void LetGo();
	/** Beyond the end is allowed until the next layout, which may bring a later one. */
	void ScrollTo(float NewOffset, bool bSoftly);
	/** Softly, from where the list is about to rest. */
	void ScrollBy(float Distance) { ScrollTo(Target + Distance, true); }

	void Tick(float DeltaTime);
	bool IsScrolling() const { return LastMovement > 0.001f || IsInertialScrolling(); }
	bool IsInertialScrolling() const { return State == EState::Gliding; }
	/** Nobody can aim at what is on the list. */
	bool IsFast() const;
	/** How far the list moved with the last tick. */
	float GetLastMovement() const { return LastMovement; }

private:
	enum class EState : uint8
	{
		Settling,
		Held,
		Gliding
	};

	EState State = EState::Settling;
	float Offset = 0.0f;
	float End = 0.0f;
	/** Where the list comes to rest. */
	float Target = 0.0f;
	float Velocity = 0.0f;
	float OffsetBefore = 0.0f;
	float LastMovement = 0.0f;

	void KeepInside();
	void Glide(float DeltaTime);
	void FollowFinger(float DeltaTime);
};
