#pragma once

#include "CoreMinimal.h"

class AActor;
class UAnimMontage;

/** On the body of that actor, in place of what it plays. Returns its length, or 0 when one of them is missing. */
float PlayMontage(const AActor* Actor, UAnimMontage* Montage);
