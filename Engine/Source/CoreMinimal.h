#pragma once

// What nearly every source needs. It is compiled beforehand, so a change to any of these compiles everything anew.

#include "Core/Array.h"
#include "Core/Color.h"
#include "Core/CoreTypes.h"
#include "Core/Function.h"
#include "Core/Hash.h"
#include "Core/Map.h"
#include "Core/Math.h"
#include "Core/Name.h"
#include "Core/Rotator.h"
#include "Core/SharedPointer.h"
#include "Core/String.h"
#include "Core/Text.h"
#include "Core/Vector.h"

#include "Object/Cast.h"
#include "Object/Class.h"
#include "Object/DelegateMacros.h"
#include "Object/Function.h"
#include "Object/Interface.h"
#include "Object/NewObject.h"
#include "Object/Object.h"
#include "Object/SoftObjectPtr.h"
#include "Object/SubclassOf.h"
#include "Object/WeakObjectPtr.h"
