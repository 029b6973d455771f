<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" name="区块" tilewidth="172" tileheight="196" tilecount="9" columns="0">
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
</tileset>
