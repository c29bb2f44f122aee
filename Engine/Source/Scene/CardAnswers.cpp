#include "Scene/CardAnswers.h"

#include "Scene/CardScenePainter.h"
#include "Scene/SceneShaders.h"

#include <epoxy/gl.h>

FCardAnswers FCardAnswers::Ask()
{
	FCardAnswers Answers;
	glGetIntegerv(GL_UNIFORM_BUFFER_OFFSET_ALIGNMENT, &Answers.BlockStep);
	glGetIntegerv(GL_MAX_UNIFORM_BLOCK_SIZE, &Answers.LargestBlock);
	glGetIntegerv(GL_MAX_TEXTURE_SIZE, &Answers.LargestTexture);
	glGetIntegerv(GL_MAX_ARRAY_TEXTURE_LAYERS, &Answers.MostLayers);
	return Answers;
}

FString FCardAnswers::FindObstacle() const
{
	if (BlockStep > FCardScenePainter::BlockStep || LargestBlock < FCardScenePainter::BlockSize)
		return TEXT("it takes too few numbers at once");
	if (LargestTexture < FCardScenePainter::ShadowSide || MostLayers < SceneShaders::MostShadows)
		return TEXT("its textures are too small");
	return Fault;
}
