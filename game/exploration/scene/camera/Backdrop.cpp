/*
 * Moves a background along under the camera and recycles cloud objects. A cloud is either free or
 * in use, and moves between the two queues as it is taken and put back.
 */
#include "game/exploration/scene/camera/Backdrop.h"

#include "engine/scene/World.h"
#include "game/core/screens/CommonTool.h"
#include "game/records/GlobalDefinition.h"

namespace game {

REGISTER_COMPONENTS(CameraBackground)

void CameraBackground::OnFrame(float) {
    constexpr float kHeight = -2;
    const glm::vec3 camera = mainCamera->Place().Position();
    Owner()->Place().SetPosition({camera.x, kHeight, camera.z});
}

CloudPool::CloudPool()
    : template_(Resources::Load<Template>(Path_Blueprint_Effect + std::string("CloudParticleSystem"))),
      cloudNode_(&CommonTool::CreateEmptyObject(*World::Current().Find("LevelAgent"), "cloudNode")) {}

CloudPool& CloudPool::Instance() {
    // Lives longer than a scene, so it is rebuilt when its node is gone, which also drops the
    // references to the old clouds.
    static CloudPool instance;
    // The clouds are destroyed with their node.
    if (!instance.cloudNode_ || instance.cloudNode_->Destroyed()) instance = CloudPool();
    return instance;
}

Object& CloudPool::GetCloudFromPool() {
    if (pool_.empty()) pool_.push_back(&World::Current().Instance(template_->Root(), cloudNode_));
    Object& cloud = *pool_.front();
    pool_.pop_front();
    // The last user may have attached the cloud elsewhere, so it returns below the node.
    cloud.SetParent(cloudNode_);
    cloudInUse_.push_back(&cloud);
    return cloud;
}

void CloudPool::PutbackCloudIntoPool(Object& cloud) {
    const auto isIt = [&](const Ref<Object>& used) { return used.Get() == &cloud; };
    // A cloud that is not in use is ignored. Putting one back twice therefore cannot queue it
    // twice and hand it to two users.
    if (std::erase_if(cloudInUse_, isIt) > 0) pool_.push_back(&cloud);
}

void CloudPool::PutAllCloudsIntoPool() {
    pool_.insert(pool_.end(), cloudInUse_.begin(), cloudInUse_.end());
    cloudInUse_.clear();
}

void CloudPool::ShowClouds(bool show) {
    for (Object* cloud : cloudInUse_) cloud->SetActive(show);
}

} // namespace game
