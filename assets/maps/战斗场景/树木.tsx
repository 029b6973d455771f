<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" name="树木" tilewidth="402" tileheight="383" tilecount="8" columns="0">
 <grid orientation="orthogonal" width="1" height="1"/>
 <tile id="0" type="枫树">
  <properties>
   <property name="part" value="tree"/>
  </properties>
  <image width="302" height="327" source="../../pictures/UIResource/战场/物件/枫树.svg"/>
 </tile>
 <tile id="1" type="青松">
  <properties>
   <property name="part" value="tree"/>
  </properties>
  <image width="402" height="383" source="../../pictures/UIResource/战场/物件/青松.svg"/>
 </tile>
 <tile id="2" type="垂柳">
  <properties>
   <property name="part" value="tree"/>
  </properties>
  <image width="354" height="325" source="../../pictures/UIResource/战场/物件/垂柳.svg"/>
 </tile>
 <tile id="3" type="枯树">
  <properties>
   <property name="part" value="tree"/>
  </properties>
  <image width="320" height="351" source="../../pictures/UIResource/战场/物件/枯树.svg"/>
 </tile>
 <tile id="4" type="桃树">
  <properties>
   <property name="part" value="tree"/>
  </properties>
  <image width="342" height="368" source="../../pictures/UIResource/战场/物件/桃树.svg"/>
 </tile>
 <tile id="5" type="红梅">
  <properties>
   <property name="part" value="tree"/>
  </properties>
  <image width="342" height="368" source="../../pictures/UIResource/战场/物件/红梅.svg"/>
 </tile>
 <tile id="6" type="胡杨">
  <properties>
   <property name="part" value="tree"/>
  </properties>
  <image width="342" height="368" source="../../pictures/UIResource/战场/物件/胡杨.svg"/>
 </tile>
 <tile id="7" type="修竹">
  <properties>
   <property name="part" value="tree"/>
  </properties>
  <image width="292" height="332" source="../../pictures/UIResource/战场/物件/修竹.svg"/>
 </tile>
</tileset>
