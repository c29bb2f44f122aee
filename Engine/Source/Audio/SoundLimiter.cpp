#include "Audio/SoundLimiter.h"

#include "Core/Math.h"

void FSoundLimiter::Process(float* Samples, int32 Pairs)
{
	constexpr float Loudest = 0.98f;
	// Back to the full volume within a fifth of a second.
	constexpr float Recovery = 1.0f / 10000.0f;
	for (float* Pair = Samples; Pair < Samples + 2 * Pairs; Pair += 2)
	{
		Volume += (1.0f - Volume) * Recovery;
		const float Peak = FMath::Max(FMath::Abs(Pair[0]), FMath::Abs(Pair[1]));
		if (Peak * Volume > Loudest)
			Volume = Loudest / Peak;
		Pair[0] *= Volume;
		Pair[1] *= Volume;
	}
}
