using Match3;
using Newtonsoft.Json;

namespace Match3Tests;

internal static class LevelFixture
{
    public static JConfigTiledLevel Smallest() => JsonConvert.DeserializeObject<JConfigTiledLevel>(
        """
        {"width":3,"height":3,"tiles":{"0":"","1":"board","2":"board_spawn","3":"gem_random"},
         "layers":[{"name":"board","data":[2,2,2,1,1,1,1,1,1]},{"name":"items","data":[3,3,3,3,3,3,3,3,3]}],
         "properties":{"moves":"20","gems":"1,1,1,1,0,0","gems_weight":"20,20,20,20,0,0","target_1":"gem,12,1","target_2":""}}
        """)!;
}
