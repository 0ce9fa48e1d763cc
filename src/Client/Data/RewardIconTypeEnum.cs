/*
 * Names the icon variants of a reward; Default is the zero value.
 */
namespace Halden.Data;

public enum RewardIconTypeEnum
{
    Default,
    Mini,
    NoBackground,
}
