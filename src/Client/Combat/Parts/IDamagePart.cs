/*
 * Lets a caller read a part's damage for a level without knowing its type.
 */
namespace Halden.Combat.Parts;

public interface IDamagePart
{
    float GetDamage(int level);
}
