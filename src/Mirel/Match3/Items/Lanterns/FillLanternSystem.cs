using Entities;

namespace Match3.ECS.Systems;

public sealed class FillLanternSystem : ISystem
{
    public FillLanternSystem(Contexts contexts, M3Settings settings)
    {
    }
}
