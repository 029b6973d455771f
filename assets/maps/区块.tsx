<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" name="区块" tilewidth="172" tileheight="196" tilecount="17" columns="0">
 <grid orientation="orthogonal" width="1" height="1"/>
 <tile id="0" type="空地">
  <image width="172" height="196" source="../pictures/UIResource/UI素材/副本素材/区块.svg"/>
 </tile>
 <tile id="1" type="起点">
  <image width="172" height="196" source="../pictures/UIResource/UI素材/副本素材/区块-已探索.svg"/>
 </tile>
 <tile id="2" type="终点">
  <image width="160" height="160" source="../pictures/UIResource/UI素材/副本素材/终点宝箱.svg"/>
 </tile>
 <tile id="3" type="敌人">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/敌人.svg"/>
 </tile>
 <tile id="4" type="精英敌人">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/精英.svg"/>
 </tile>
 <tile id="5" type="BOSS敌人">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/BOSS.svg"/>
 </tile>
 <tile id="6" type="篝火">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/火堆.svg"/>
 </tile>
 <tile id="7" type="恢复">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/泉水.svg"/>
 </tile>
 <tile id="8" type="增益">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/buff.svg"/>
 </tile>
 <tile id="9" type="装备盲盒">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/装备宝箱.svg"/>
 </tile>
 <tile id="10" type="魂石盲盒">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/魂石宝箱.svg"/>
 </tile>
 <tile id="11" type="装备重铸">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/重铸.svg"/>
 </tile>
 <tile id="12" type="魂石重铸">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/重铸魂石.svg"/>
 </tile>
 <tile id="13" type="黑市商人">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/黑市商人.svg"/>
 </tile>
 <tile id="14" type="材料">
  <image width="128" height="128" source="../pictures/UIResource/形状/木料.svg"/>
 </tile>
 <tile id="15" type="随机奖励">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/随机奖励.svg"/>
 </tile>
 <tile id="16" type="随机事件">
  <image width="116" height="116" source="../pictures/UIResource/UI素材/副本素材/区块图案.svg"/>
 </tile>
</tileset>
