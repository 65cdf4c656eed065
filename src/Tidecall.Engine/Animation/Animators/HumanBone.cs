namespace Tidecall.Engine;

/// <summary>The standard bones of a figure. Graph data stores these numbers.</summary>
public enum HumanBone
{
    Hips,
    LeftUpperLeg, RightUpperLeg, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot,
    Spine, Chest, Neck, Head,
    LeftShoulder, RightShoulder, LeftUpperArm, RightUpperArm, LeftLowerArm, RightLowerArm, LeftHand, RightHand,
}
